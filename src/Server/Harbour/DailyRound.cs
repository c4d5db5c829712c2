using System.Globalization;

namespace Vantorel;

/// <summary>
/// Lets the harbour folk sail among themselves once a day, one evening a second. Each is host once, every day to another guest. What they win is
/// theirs, and the channels show it. Missed days are not made up. With new numbers the folk begin anew: nobody could see their last evenings again.
/// </summary>
/// <param name="content">The digest of the numbers with which they fight.</param>
sealed class DailyRound(HarbourFolk folk, FolkSquads squads, BattleRows rows, Store store, BattleTables tables, Leagues leagues, string content,
    ServerSettings settings, Turns turns, CancellationToken closing)
{
    /// <summary>The fact that holds the day of the last round, its numbers, and how many of its evenings are over.</summary>
    const string Fact = "folk_round";

    const int MillisecondsOfDay = 1000 * DateTimeUtils.SecondsOfDay, AllStars = 3;

    readonly JsonMap rules = tables.Config.Value<JsonMap>("battle_rules")!;
    readonly double pause = Math.Min(1, settings.FolkWait.TotalSeconds);
    double next;
    bool isSailing;

    /// <summary>Somebody has come to an empty harbour, and is given time to reach the Bridge.</summary>
    public void Greet(double now) => next = now + settings.FolkWait.TotalSeconds;

    /// <summary>Lets the next two sail when it is time.</summary>
    public void Step(double now)
    {
        if (isSailing || now < next)
            return;
        next = now + pause;
        var today = (int)(settings.Clock() / MillisecondsOfDay);
        if (Sailed(today) is var host && host < folk.Count)
            Begin(today, host, guest: (host + 1 + today % (folk.Count - 1)) % folk.Count);
    }

    int Sailed(int day) =>
        store.Find("SELECT value FROM facts WHERE name = $0", row => row.GetString(0), Fact)?.Split(' ') is not [var known, var numbers, var count]
            || numbers != content || !int.TryParse(known, CultureInfo.InvariantCulture, out var last)
            || !int.TryParse(count, CultureInfo.InvariantCulture, out var sailed) ? 0
        : last == day ? sailed
        // A clock that was put back over midnight sends nobody out twice.
        : last == day + 1 ? folk.Count
        : 0;

    void Begin(int day, int host, int guest)
    {
        isSailing = true;
        if (host == 0)
            folk.Equip();
        var (one, other) = (folk.Of(host), folk.Of(guest));
        var options = FolkEvening.Options(one, other, rules.Get("VictoryShine", 0), rules.Get("DefeatShine", 0));
        (options.blue.squad, options.red.squad) = (squads.Of(one), squads.Of(other));
        // The host uses a Ticket.
        options = leagues.Mark(options, one, red: null);
        var evening = new BattleRecord(rows.TakeNumber(), new(one.Id, IsReported: true), new(other.Id, IsReported: true), one.Rules.ServerTimeSec, content,
            Json.Write(options));
        new Thread(Sail) { Name = "Harbour folk", IsBackground = true, Priority = ThreadPriority.Lowest }.Start();

        void Sail()
        {
            wzLog.KeepQuiet();
            BattleRecord? fought = null;
            try
            {
                fought = FolkEvening.Fight(tables, evening, host, guest, closing);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception e)
            {
                wzLog.Error(e);
            }
            turns.Add(() =>
            {
                isSailing = false;
                // One that can't be fought must not keep the others waiting.
                store.Write("INSERT OR REPLACE INTO facts VALUES ($0, $1)", Fact, $"{Write(day)} {content} {Write(host + 1)}");
                if (fought == null)
                    return;
                rows.Save(fought);
                Reward(one, fought.Blue.Stars, fought.Red.Stars, options.blue);
                Reward(other, fought.Red.Stars, fought.Blue.Stars, options.red);
                leagues.CountFolk(one, fought);
            });
        }
    }

    // They get Shine alone.
    void Reward(Account one, int ours, int theirs, in PlayerBattleData stakes)
    {
        folk.ChangeShine(one, ours > theirs ? stakes.win_fame : ours < theirs ? stakes.lose_fame : 0);
        if (ours > theirs)
            Count("wins");
        if (ours > theirs && ours == AllStars)
            Count("3stars_wins");
        Set("last_activity", one.Rules.ServerTimeSec);
        one.Outdate();

        void Count(string name) => Set(name, one.Rules.Model.Get(Account.Section, "stats", name) + 1);
        void Set(string name, int value) => one.Rules.Model.Set(Account.Section, "stats", name, value);
    }

    static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
