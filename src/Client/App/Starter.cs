using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Stands in for start-up and lobby until they exist: a practised player enters a battle against a bot at once, and is offered the next
/// one after each, in another arena.
/// </summary>
static class Starter
{
    const int FirstArena = 3;
    const int LastArena = 9;

    // From where the first battle is approached
    const float FarAboveSteepness = 70;
    static readonly Vector3 FarAbove = new(-8, 64, 9);

    public static void Begin()
    {
        Services.StartWithContent();
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, OfflineBattle.Chance.Next(), "practised");
        rules.User.userName = rules.User.displayName = "Marlow";
        App.Create();
        SubsystemMgrHelper.InitAllSubsystemMgrs();
        ArenaTouchControl.Create();
        VorrakCamera.get.Object.SetPose(FarAbove, Turn.FromEuler(FarAboveSteepness, 90, 0));
        MapView.ViewInitializedEvent -= OfferNext;
        MapView.ViewInitializedEvent += OfferNext;
        MainVorrakTool.NextBattle = GoOn;
        Job.make(Approach());
    }

    static IEnumerator<Wait?> Approach()
    {
        // There is a sky to look at before the arena is loaded.
        yield return Wait.EndOfFrame;
        var isPlaced = false;
        MapView.SetupArena(_ => isPlaced = true);
        yield return Wait.While(() => !isPlaced);
        App.get.EnterVorrakBattleOffline(replay: false);
    }

    static void OfferNext(MapView view)
    {
        if (view is not VorrakBuilderMapView)
            return;
        var lobby = new Lobby(view);
        view.ActiveTool = lobby;
        lobby.SetupTool();
        lobby.AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "Harbour", "Sail on to the next battle?"),
            _ => GoOn(), _ => App.get.QuitNow(), _ => GoOn());
    }

    static void GoOn()
    {
        var model = LibModel.Instance;
        model.Set("user", "stats", "current_arena", FirstArena + (model.OurCurrentArena - FirstArena + 1) % (LastArena - FirstArena + 1));
        model.Commit(clear: true, saveChangesToApply: false);
        MapView.SetupArena();
        App.get.EnterVorrakBattleOffline(replay: false);
    }

    sealed class Lobby(MapView view) : ToolBase(view);
}
