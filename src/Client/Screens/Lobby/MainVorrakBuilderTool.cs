namespace Vorrak;

/// <summary>The main screen of the lobby. Until the Bridge is built, it leads into battles and shows where the player stands.</summary>
public sealed class MainVorrakBuilderTool : ToolBase
{
    public MainVorrakBuilderTool(MapView view) : base(view) => HasForm<UIFormBattleCall>(form =>
    {
        Refresh(form);
        Subscribe(form.BattleEvent, ToBattle);
    });

    public override bool CheckFormsInModel() => false;

    public override void Initialize() => View!.StatsChanged += Refresh;

    public override void UnsubscribeToEvents() => View?.StatsChanged -= Refresh;

    void ToBattle()
    {
        if (App.get.EnterVorrakBattle(scan: true))
            CloseUIForms();
    }

    void Refresh() => GetUIForm<UIFormBattleCall>(Refresh);

    static void Refresh(UIFormBattleCall form) => form.Show(LibModel.Instance.OurCurrentArena, LibModel.Instance.GetFromOurWorldNoDry("user", "stats", "fame"));
}
