namespace Vantorel;

/// <summary>The channels from the first arena to the last, then from the highest league down, and the one that is open.</summary>
sealed class ReplayChannels
{
    /// <summary>Counted from 0. Who has left the first one comes back to where he sails.</summary>
    static readonly Remembered<int> openLast = new(0);

    readonly List<int> codes = RulesContext.Client.Config.GetArenasCodes();
    int open = openLast.Value;

    /// <param name="wanted">The code of an arena, or below 0 the level of a league; 0 for the one that was open last.</param>
    public ReplayChannels(int wanted)
    {
        for (var level = LeagueHelper.Now.Enabled ? LeagueHelper.Now.LeagueLevels : 0; level >= 1; level--)
            codes.Add(-level);
        // One that is gone gives way to the first.
        if (wanted != 0 || open == 0 || open >= codes.Count)
            open = Math.Max(0, codes.IndexOf(wanted != 0 ? wanted : LibModel.Instance.OurCurrentArena));
    }

    public int Code => codes[open];

    /// <summary>The last one leads on to the first, and back.</summary>
    public void Go(int step) => open = openLast.Value = (open + step + codes.Count) % codes.Count;
}
