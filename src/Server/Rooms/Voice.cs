namespace Vantorel;

/// <summary>How fast somebody talks, in all rooms together. Whoever is told too often to slow down rests their voice for an hour.</summary>
sealed class Voice(Account account)
{
    const int SecondsOfRest = 3600;

    /// <summary>The world remembers until when, so that a restart ends no rest.</summary>
    const string RestsTill = "voice_rests_till";

    readonly Pace lines = new(most: 5, seconds: 10), refusals = new(most: 9, seconds: 60), reports = new(most: 5, seconds: 600),
        decks = new(most: 1, seconds: 60), replays = new(most: 1, seconds: 1800);

    public bool IsResting => RestsFor > 0;

    /// <summary>In seconds; 0 for a voice that doesn't rest. What a wrong clock has put off for longer than a rest lasts is over, too.</summary>
    public int RestsFor =>
        account.Rules.Model.Get(Account.Section, Account.Object, RestsTill) - account.Rules.ServerTimeSec is > 0 and <= SecondsOfRest and var left ? left : 0;

    public bool MayShowDeck(double now) => decks.Take(now);

    public bool MayShowReplay(double now) => replays.Take(now);

    /// <summary>A log has to stay readable.</summary>
    public bool MayReport(double now) => reports.Take(now);

    /// <param name="now">In seconds of any clock.</param>
    /// <returns>False when it is too soon for another line.</returns>
    public bool Take(double now)
    {
        if (lines.Take(now))
            return true;
        if (!refusals.Take(now) && !IsResting)
            account.Note(Account.Object, RestsTill, account.Rules.ServerTimeSec + SecondsOfRest);
        return false;
    }
}
