/*
 * Plays battles without a window against the server's bot, and checks that what a player gained
 * outlives the server. Each round fights and reports one battle, starts the server anew on the
 * same folder, enters again as the same player and compares the two lists of holdings. The first
 * difference ends the run with an exception.
 */
using System.Globalization;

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
            var holdings = SpendEvening(place, number);
            // The evening's player has already left, and the new server knows only the disk, so
            // the comparison tests what was really written.
            place.Restart();
            using var again = place.Enter("duel");
            if (!again.Holdings().SequenceEqual(holdings))
                throw new VerbException($"After a new start this is missing: {string.Join(", ", holdings.Except(again.Holdings()))}");
        }
        Console.WriteLine("After each new start everything was as before.");
        return 0;
    }

    /// <returns>What the player's own machine says they have at the end.</returns>
    static List<string> SpendEvening(PassingServer place, int number)
    {
        using var player = place.Enter("duel");
        // The decks take turns: evening 1 has deck 2 and 3 - deck = 1, evening 2 the reverse.
        var deck = 1 + number % 2;
        player.Do(new VorrakCopyDeckAction(player.Rules, 3 - deck, deck));
        player.Do(new VorrakActivateDeckAction(player.Rules, deck));
        var fight = player.Fight();
        player.Report(fight);
        var (world, model) = (fight.Processor.AIInst, player.Rules.Model);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{number} {world.GetBattleResult()} {world.GetStarsBySide(ActorSide.b)}:{world.GetStarsBySide(ActorSide.r)} {fight.Processor.GetApprovedTick()} "
            + $"against {fight.Processor.BattleOptions.red.name}, deck {deck} Shine {model.VorrakFame} Brass {model.VorrakMinerals}"));
        return player.Holdings();
    }
}
