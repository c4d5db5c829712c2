using Vantorel.Engine;

namespace Vorrak;

/// <summary>The main screen of the lobby: the Bridge. It leads into battles, and shows where the player stands.</summary>
public sealed class MainVorrakBuilderTool : ToolBase
{
    const float MusicFade = 3, CameraHandRotationsDelay = 0.5f;

    readonly bool toTrainingBattle;

    /// <param name="toTrainingBattle">The player is only passing through, on the way into a battle.</param>
    public MainVorrakBuilderTool(MapView? view, bool toTrainingBattle) : base(view)
    {
        this.toTrainingBattle = toTrainingBattle;
        HasForm<UIFormBattleCall>(form => Subscribe(form.BattleEvent, ToBattle));
        if (UIFormCockpitCameraRotation.NeedToShowRotations)
            HasForm<UIFormCockpitCameraRotation>(ShowRotations);
        ArenaLobbyMgr.instance.SetLobbyVisible(true);
        SceneRenderMgr.instance.MainSceneLevelActive = true;
    }

    /// <summary>Whatever flickers on the monitor of the deck comes or goes.</summary>
    public static void ShowOrHideCardsMonitor(bool isShow, bool instantly) => Flicker(UIFormManager.CARDS_MONITOR_CANVAS, isShow, instantly);

    /// <summary>The same for the crates on the winches.</summary>
    public static void ShowOrHideAllHarvesterPacksOfFrontMonitor(bool isShow, bool instantly) =>
        Flicker(UIFormManager.FRONT_MONITOR_CANVAS, isShow, instantly);

    public override void SetupTool()
    {
        base.SetupTool();
        if (!toTrainingBattle)
            WzAudioManager.get.Crossfade(AudioConstants.battle, AudioConstants.builder, MusicFade);
    }

    public override bool CheckFormsInModel() => false;

    public override void Initialize()
    {
        // A picture of the Bridge has neither a view nor a player's world.
        if (View == null)
            return;
        View.StatsChanged += Refresh;
        View.ViewInitialized += FlyWinningsHome;
        Refresh();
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

    // Nobody can look around before the view is ready.
    void ShowRotations(UIFormCockpitCameraRotation hint)
    {
        if (View is not { Initialized: false } view)
            hint.StartDragSimulation(static () => UIFormCockpitCameraRotation.NeedToShowRotations = false, CameraHandRotationsDelay, finalDelay: 0);
        else
            view.ViewInitialized += () => ShowRotations(hint);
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

    static void Refresh() => ArenaLobbyMgr.instance.Cockpit?.ArenaMonitor.Show(
        LibModel.Instance.OurCurrentArena, LibModel.Instance.GetFromOurWorldNoDry("user", "stats", "fame"));

    static void Flicker(string canvas, bool isShow, bool instantly)
    {
        var pictures = new List<CockpitUIGlitchImage>();
        Scene.Tagged(canvas)?.GetAllBelow(pictures);
        foreach (var picture in pictures)
            if (isShow)
                picture.Show(instantly);
            else
                picture.Hide(instantly);
    }
}
