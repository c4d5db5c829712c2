/*
 * Tallies duel results per card code, to rank cards by how often they win. The public Add splits
 * each duel into two one-sided passes, and the private one merges each pass into the rows. Rows
 * sorts anew on each enumeration, with ties in order of code.
 */
namespace Vorrak;

/// <summary>Counts which cards and hero's parts win. One counts where only one of the two sides has it.</summary>
public sealed class CardTally
{
    readonly Dictionary<int, Row> rows = [];

    public readonly record struct Row(int Card, int Wins, int Losses, int Draws, int Plays)
    {
        /// <summary>
        /// Draws count here but not in WinShare: 3 wins, 1 loss and 4 draws make 8 battles and a
        /// share of 0.75.
        /// </summary>
        public int Battles => Wins + Losses + Draws;

        /// <summary>Of the battles that were decided.</summary>
        public double WinShare => Wins / (double)Math.Max(Wins + Losses, 1);
    }

    /// <summary>The cards with the strongest first.</summary>
    public IEnumerable<Row> Rows => rows.Values.OrderByDescending(row => row.WinShare).ThenBy(row => row.Card);

    public void Add(DuelResult duel)
    {
        var options = duel.Start.battle_options;
        // Except also drops repeats within a side, so equal entries count once per duel.
        List<CardData> blue = [.. options.blue.GetDeck(), .. options.blue.GetHero()], red = [.. options.red.GetDeck(), .. options.red.GetHero()];
        Add(duel, ActorSide.b, blue.Except(red), duel.Result == BattleResult.blue_victory, duel.Result == BattleResult.red_victory);
        Add(duel, ActorSide.r, red.Except(blue), duel.Result == BattleResult.red_victory, duel.Result == BattleResult.blue_victory);
    }

    void Add(DuelResult duel, ActorSide side, IEnumerable<CardData> cards, bool won, bool lost)
    {
        // Commands that can't be read or belong to the other side are left out.
        var plays = new Dictionary<int, int>();
        foreach (var command in duel.Commands)
            if (DeployCommand.TryRead(command, out var action, out _) && action.Side == side)
                plays[action.CardCode] = plays.GetValueOrDefault(action.CardCode) + 1;
        foreach (var (code, _, _, _) in cards)
        {
            // A new card starts from a default row of zeros, whose Card is 0 too, so the code is
            // set again below.
            var row = rows.GetValueOrDefault(code);
            rows[code] = new(code, row.Wins + (won ? 1 : 0), row.Losses + (lost ? 1 : 0), row.Draws + (won || lost ? 0 : 1),
                row.Plays + plays.GetValueOrDefault(code));
        }
    }
}
