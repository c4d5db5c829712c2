using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Stands in for start-up and lobby until they exist: a practised player enters a battle against a bot at once, and is offered the next
/// one after each, in another arena. With it go <see cref="UIFormStarter"/>, and the template and the texts called starter.
/// </summary>
static class Starter
{
    const int FirstArena = 3;
    const int LastArena = 9;

    /// <summary>Seconds until the arena is out of sight, and can be changed for the next.</summary>
    const float Covering = 0.25f;

    // From where a battle is approached. From any farther, the edge of the clouds would be seen.
    const float Steepness = 62;
    static readonly Vector3 Afar = new(-15, 58, 9);

    static Job? journey;

    /// <param name="seed">With one, the same cards come and the bot plays alike in every run: for pictures, measures and tests.</param>
    public static void Begin(int? seed = null)
    {
        OfflineBattle.Chance = seed == null ? Random.Shared : new Random(seed.Value);
        Services.StartWithContent();
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, OfflineBattle.Chance.Next(), LaunchOptions.get.World ?? "practised");
        rules.User.userName = rules.User.displayName = "Marlow";
        App.get.ShowFormPreloader();
        App.get.AndroidBackButtonPressed += BackInBattle;
        SubsystemMgrHelper.InitAllSubsystemMgrs();
        ArenaTouchControl.Create();
        LookFromAfar();
        MapView.ViewInitializedEvent -= OfferNext;
        MapView.ViewInitializedEvent += OfferNext;
        MainVorrakTool.NextBattle = PlayAgain;
        journey = Job.make(ToFirstBattle());
    }

    static IEnumerator<Wait?> ToFirstBattle()
    {
        yield return Wait.EndOfFrame;
        App.get.SetPreloaderState(PreloaderState.LoadingScene);
        var placing = BattleArena.Place();
        yield return Wait.For(Warmup.LongSteps());
        yield return placing;
        Warmup.Begin();
        // The flight is to be seen.
        App.get.SetProgressDone();
        App.get.DestroyPreloader();
        App.get.EnterVorrakBattleOffline(replay: false);
    }

    static void PlayAgain()
    {
        if (!JobHelper.is_running(journey))
            journey = Job.make(Steps());

        static IEnumerator<Wait?> Steps()
        {
            App.get.FadeOut(Covering);
            yield return Wait.Real(Covering);
            App.get.DisableVorrak();
            yield return null;
            MoveOn();
            yield return BattleArena.Place();
            App.get.EnterVorrakBattleOffline(replay: false);
        }
    }

    static void OfferNext(MapView view)
    {
        if (view is not VorrakBuilderMapView)
            return;
        JobHelper.kill_job(journey);
        journey = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            MoveOn();
            var home = new Home(view);
            view.ActiveTool = home;
            home.SetupTool();
            yield return Wait.Real(Covering);
            LookFromAfar();
            yield return BattleArena.Place();
            yield return Wait.While(() => !home.WantsBattle && view.Alive());
            if (!view.Alive())
                yield break;
            home.Destroy();
            App.get.EnterVorrakBattleOffline(replay: false);
        }
    }

    static void MoveOn()
    {
        var model = LibModel.Instance;
        model.Set("user", "stats", "current_arena", FirstArena + (model.OurCurrentArena - FirstArena + 1) % (LastArena - FirstArena + 1));
        model.Commit(clear: true, saveChangesToApply: false);
    }

    static void LookFromAfar()
    {
        var flight = VorrakCamera.get.CameraFlyManager;
        VorrakCamera.get.CameraToBuilder(0);
        flight.SetTargetPosAndTime(Afar, Turn.FromEuler(Steepness, 90, 0), 0, ortho: false, flight.NormalFOV, flight.BattleSize);
        flight.CompleteFlight(1);
    }

    // There is no menu yet in which a player could find the way out.
    static void BackInBattle()
    {
        if (App.get.VorrakMapView.OrNull()?.ActiveTool is not MainVorrakTool screen || JobHelper.is_running(journey) || screen.HideFormEmoticonsIfShown())
            return;
        if (screen.FindToolInHierarchy<VorrakBattleResultTool>() is { } result)
            result.ReturnHome();
        else if (!screen.IsOver)
            App.get.ShowExitWindow();
    }

    sealed class Home : ToolBase
    {
        public Home(MapView view) : base(view) => HasForm<UIFormStarter>(form =>
        {
            form.Offer(LibModel.Instance.OurCurrentArena);
            Subscribe(form.BattleEvent, _ => WantsBattle = true);
        });

        public bool WantsBattle { get; private set; }
    }
}
