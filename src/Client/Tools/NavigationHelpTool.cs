namespace Vantorel;

/// <summary>Tells a player without a mouse what his buttons or keys do in the present scene.</summary>
public sealed class NavigationHelpTool : ToolBase
{
    public NavigationHelpTool() : base(null) =>
        HasForm<UIFormNavigationHelp>(form => form.SetupIconsGroups(gamepadIconsIsVisible: true, keyboardIconsIsVisible: true), shown: false);

    public override bool CheckFormsInModel() => false;

    /// <summary>What the world allows is of no concern here.</summary>
    public override bool CheckFormsInTool(JsonMap? allowedForms) => GetFormProxy<UIFormNavigationHelp>() != null;

    public void SetupForBattle() => Show(form => form.SetupForBattle());

    public void SetupForBuilder() => Show(form => form.SetupForBuilder());

    /// <summary>Whether there is a Captain to wake in this battle, now or later.</summary>
    public void ShowCaptain(bool shown) => GetUIForm<UIFormNavigationHelp>(form => form.ShowCaptain(shown));

    public void HideNavigation() => GetForm<UIFormNavigationHelp>()?.HideNavigation();

    void Show(Action<UIFormNavigationHelp> setup)
    {
        GetUIForm(setup);
        ShowUIForm<UIFormNavigationHelp>(UIFormManager.TOP_CANVAS);
    }
}
