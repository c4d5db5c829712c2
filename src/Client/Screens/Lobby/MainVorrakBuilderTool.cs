namespace Vorrak;

/// <summary>The main screen of the lobby. Until the Bridge is built, it leads into battles and shows where the player stands.</summary>
public sealed class MainVorrakBuilderTool : ToolBase
{
    const float MusicFade = 3;

    readonly bool toTrainingBattle;

    /// <param name="toTrainingBattle">The player is only passing through, on the way into a battle.</param>
    public MainVorrakBuilderTool(MapView view, bool toTrainingBattle) : base(view)
    {
        this.toTrainingBattle = toTrainingBattle;
        HasForm<UIFormBattleCall>(form =>
        {
            Refresh(form);
            Subscribe(form.BattleEvent, ToBattle);
        });
    }

    public override void SetupTool()
    {
        base.SetupTool();
        if (!toTrainingBattle)
            WzAudioManager.get.Crossfade(AudioConstants.battle, AudioConstants.builder, MusicFade);
    }

    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        View!.StatsChanged += Refresh;
        View.ViewInitialized += FlyWinningsHome;
    }

    public override void UnsubscribeToEvents()
    {
        View?.StatsChanged -= Refresh;
        View?.ViewInitialized -= FlyWinningsHome;
    }

    void FlyWinningsHome()
    {
        if (!toTrainingBattle && View?.ResourcesTool is { } bar)
            BattleWinnings.FlyHome(bar);
    }

    void ToBattle()
    {
        App.get.LockInterface();
        ArenaAsyncRequestsHelper.get.WaitForOurDeckAndRedCards(() =>
        {
            App.get.UnlockInterface();
            if (App.get.EnterVorrakBattle(scan: true))
                CloseUIForms();
        });
    }

    void Refresh() => GetUIForm<UIFormBattleCall>(Refresh);

    static void Refresh(UIFormBattleCall form) => form.Show(LibModel.Instance.OurCurrentArena, LibModel.Instance.GetFromOurWorldNoDry("user", "stats", "fame"));
}
