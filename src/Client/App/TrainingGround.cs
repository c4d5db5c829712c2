using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A practised player and a bot, without a server: the program as it is in a battle, for pictures, measures and tests. The same cards come and the
/// bot plays alike whenever the seed is the same.
/// </summary>
static class TrainingGround
{
    const int FirstArena = 3, LastArena = 9;

    /// <summary>Seconds until the arena is out of sight, and can be changed for the next.</summary>
    const float Covering = 0.25f;

    static Job? journey;

    public static void Begin(int seed)
    {
        OfflineBattle.Chance = new Random(seed);
        Services.StartWithContent();
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, OfflineBattle.Chance.Next(), LaunchOptions.get.World ?? "practised");
        rules.User.userName = rules.User.displayName = "Marlow";
        App.get.ShowFormPreloader();
        Launch.MakeServices();
        App.get.InitializeNavigation();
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
            var model = LibModel.Instance;
            model.Set("user", "stats", "current_arena", FirstArena + (model.OurCurrentArena - FirstArena + 1) % (LastArena - FirstArena + 1));
            model.Commit(clear: true, saveChangesToApply: false);
            yield return BattleArena.Place();
            App.get.EnterVorrakBattleOffline(replay: false);
        }
    }
}
