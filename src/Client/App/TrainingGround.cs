using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A practised player and a bot, without a server: the program as it is in a battle, for pictures, measures and tests. The same cards come and the
/// bot plays alike whenever the seed is the same.
/// </summary>
static class TrainingGround
{
    /// <param name="world">One of the worlds that players begin with, unless a tester has named another.</param>
    /// <param name="settle">Makes another battle of it, once everything is there that it may need.</param>
    public static void Begin(int seed, string world = "practised", Func<BattleKind, BattleKind>? settle = null)
    {
        var kind = new BattleKind { IsOffline = true, Chance = new(seed) };
        Services.StartWithContent();
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, kind.Chance.Next(), LaunchOptions.get.World ?? world);
        rules.User.userName = rules.User.displayName = "Marlow";
        App.get.ShowFormPreloader();
        Launch.MakeServices();
        App.get.InitializeNavigation();
        Job.make(ToBattle(() => settle?.Invoke(kind) ?? kind));
    }

    static IEnumerator<Wait?> ToBattle(Func<BattleKind> kind)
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
        App.get.Enter(kind());
    }
}
