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

    // In seconds
    const float Curtain = 0.2f, FlightHome = 1;

    // From where a battle is approached
    static readonly Vector3 FarAbove = new(-8, 64, 9);
    static readonly Quaternion Downwards = Turn.FromEuler(70, 90, 0);

    static Job? journey;

    static int NextArena => FirstArena + (LibModel.Instance.OurCurrentArena - FirstArena + 1) % (LastArena - FirstArena + 1);

    public static void Begin()
    {
        Services.StartWithContent();
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, OfflineBattle.Chance.Next(), "practised");
        rules.User.userName = rules.User.displayName = "Marlow";
        App.get.ShowFormPreloader();
        App.get.AndroidBackButtonPressed += BackInBattle;
        SubsystemMgrHelper.InitAllSubsystemMgrs();
        ArenaTouchControl.Create();
        VorrakCamera.get.Object.SetPose(FarAbove, Downwards);
        MapView.ViewInitializedEvent -= OfferNext;
        MapView.ViewInitializedEvent += OfferNext;
        MainVorrakTool.NextBattle = GoOn;
        journey = Job.make(ToFirstBattle());
    }

    static IEnumerator<Wait?> ToFirstBattle()
    {
        yield return Wait.EndOfFrame;
        App.get.SetPreloaderState(PreloaderState.LoadingScene);
        yield return PlaceArena();
        // The flight is to be seen.
        App.get.SetProgressDone();
        App.get.DestroyPreloader();
        App.get.EnterVorrakBattleOffline(replay: false);
    }

    static void GoOn()
    {
        if (!JobHelper.is_running(journey))
            journey = Job.make(ToNextBattle());
    }

    // One arena is changed for the other behind the curtain.
    static IEnumerator<Wait?> ToNextBattle()
    {
        App.get.FadeOut(Curtain);
        yield return Wait.Real(Curtain);
        App.get.DisableViews();
        yield return null;
        LibModel.Instance.Set("user", "stats", "current_arena", NextArena);
        LibModel.Instance.Commit(clear: true, saveChangesToApply: false);
        yield return PlaceArena();
        App.get.EnterVorrakBattleOffline(replay: false);
    }

    static Wait PlaceArena()
    {
        var isPlaced = false;
        MapView.SetupArena(_ => isPlaced = true);
        return Wait.While(() => !isPlaced);
    }

    static void OfferNext(MapView view)
    {
        if (view is not VorrakBuilderMapView)
            return;
        view.ActiveTool = new Home(view);
        view.ActiveTool.SetupTool();
        var flight = VorrakCamera.get.CameraFlyManager;
        flight.SetTargetPosAndTime(FarAbove, Downwards, FlightHome, ortho: false, flight.NormalFOV, 0);
    }

    // There is no menu yet in which a player could find the way out.
    static void BackInBattle()
    {
        if (App.get.VorrakMapView.OrNull()?.ActiveTool is not MainVorrakTool screen || JobHelper.is_running(journey))
            return;
        if (screen.GetForm<UIFormEmoticons>() is { EmoticonsIsShown: true } emoticons)
            emoticons.HideEmoticons();
        else if (screen.FindToolInHierarchy<VorrakBattleResultTool>() is { } result)
            result.ReturnHome();
        else if (!screen.IsOver)
            App.get.ShowExitWindow();
    }

    sealed class Home : ToolBase
    {
        public Home(MapView view) : base(view) => HasForm<UIFormStarter>(form =>
        {
            form.Offer(NextArena);
            Subscribe(form.BattleEvent, _ => GoOn());
        });
    }
}
