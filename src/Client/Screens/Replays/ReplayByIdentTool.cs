namespace Vantorel;

/// <summary>Asks a tester for the name of a replay, and plays it.</summary>
public sealed class ReplayByIdentTool : ToolBase
{
    public ReplayByIdentTool(MapView? view) : base(view) => HasForm<UIFormMessageInputYesNo>(form =>
    {
        form.SetupForm("Play replay", "Play", "Cancel", "Input replay ident", startInputOnEnabled: false, minMessageSymbolsCount: 0,
            cancelButtonColor: UIFormMessageInputYesNo.ButtonColor.Green);
        form.CancelButton.SetGrayScale(true);
        Subscribe(form.OnApplyCallback, ident =>
        {
            ReplayHelper.instance.PlayReplay(ident);
            Destroy();
        });
        Subscribe(form.OnCancelCallback, () => Destroy());
    }, modal: true);

    /// <summary>On top of whatever is open in the lobby.</summary>
    public static void Open()
    {
        if (App.get.VorrakBuilderMapView is { } lobby && lobby.ActiveTool?.GetLatestChildOrOurself() is { } newest and not ReplayByIdentTool)
            newest.Open(new ReplayByIdentTool(lobby));
    }
}
