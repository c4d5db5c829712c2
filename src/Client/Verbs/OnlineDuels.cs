using System.Globalization;
using Vorrak;

namespace Vantorel;

/// <summary>Evenings of a new player without a window: battles against the server's bot, with their rewards.</summary>
static class OnlineDuels
{
    const double TicksPerSecond = 2000;

    public static int Run(int count)
    {
        using var place = new PassingServer(TicksPerSecond);
        for (var number = 1; number <= count; number++)
        {
            // Everybody starts the game anew for each battle.
            using var player = place.Enter("duel");
            var fight = player.Fight();
            player.Report(fight);
            var (battle, stats) = (fight.Processor, player.Rules.Model.our_world!.Map("user")!.Map("stats")!);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{number} {battle.AIInst.GetBattleResult()} {battle.AIInst.GetStarsBySide(ActorSide.b)}:{battle.AIInst.GetStarsBySide(ActorSide.r)} {battle.GetApprovedTick()} Shine {stats.Get("fame", 0)} Brass {stats.Get("minerals", 0)}"));
            player.LoadWorld();
            if (player.Rules.Model.our_world!.Map("user")!.Map("stats")!.Get("last_activity", 0) == 0)
                throw new VerbException("The server has forgotten the battle.");
        }
        return 0;
    }
}
