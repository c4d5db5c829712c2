using Vantorel.Engine;

namespace Vantorel;

/// <summary>A practised player's walk from the Bridge through every screen, with the mouse.</summary>
static class ScreenTour
{
    const string Bridge = "Bridge";

    /// <summary>
    /// What is pressed one after the other, each time from the Bridge: names of the templates, or captions.
    /// A window that opens where it was left is left on its first page, so that the tour can be taken again.
    /// </summary>
    static readonly string[][] Ways =
    [
        ["Medal"],
        ["BrassIcon"],
        ["Letters", "Papers", "Face"],
        ["HangarButton", "Face", "About"],
        ["HangarButton", "AllCardsButton", "Face"],
        ["HangarButton", "heroslot", "ChangeButton"],
        ["ShopButton"],
        ["CogsMore"],
        ["Star Crate"],
        ["SquadButton", "MenuButton"],
        ["SquadButton", "DonateRequestButton"],
        ["SquadButton", "MembersTab"],
        ["SquadButton", "SquadSearchTab"],
        ["SquadButton", "LeagueTab"],
        ["MapButton", "About"],
        ["ArenaButton", "8 cards"],
        ["AcademyButton", "Replays"],
        ["AchievementsButton", "Feats", "Quests & Medals"],
        ["TopButton", "Squads", "Captains"],
        ["BattleLogButton"],
        ["SettingsButton", "Sound"],
        ["SettingsButton", "Picture"],
        ["SettingsButton", "Language"],
        ["SettingsButton", "Coupon"],
        ["SettingsButton", "Something broke?"],
        ["SettingsButton", "Terms"],
    ];

    /// <summary>What the tour tells of: each screen by the way to it, and every return to the Bridge.</summary>
    public static IEnumerable<string> Screens => Ways.SelectMany(way => way.Select((_, i) => Name(way, i))).Append(Bridge).Distinct();

    /// <summary>Some screens open only for whoever has a name and a squad.</summary>
    public static IEnumerator<Wait?> Prepare()
    {
        yield return Wait.For(StartMeasure.ChooseName());
        if (LibModel.Instance.Squad.IsInSquad)
            yield break;
        foreach (var what in (string[])["SquadButton", "Early Kettles (bots)", "JoinButton"])
            yield return Wait.For(Visitor.Press(what));
        yield return Wait.While(static () => !SquadChatHelper.SquadChatIsAvailable);
        yield return Wait.For(Visitor.GoToBridge());
    }

    /// <param name="look">How long each screen is looked at, in seconds.</param>
    /// <param name="seen">Hears of the longest frame from the press until a screen has been looked at, in milliseconds.</param>
    public static IEnumerator<Wait?> Take(float look, Action<string, double> seen)
    {
        using var watch = new FrameWatch();
        var longest = new Dictionary<string, double>();
        foreach (var way in Ways)
        {
            for (var i = 0; i < way.Length; i++)
            {
                yield return Wait.For(Visitor.Press(way[i]));
                yield return Wait.Real(look);
                Note(Name(way, i));
            }
            yield return Wait.For(Visitor.GoToBridge());
            Note(Bridge);
        }
        foreach (var (screen, frame) in longest)
            seen(screen, frame);

        void Note(string screen)
        {
            longest[screen] = Math.Max(longest.GetValueOrDefault(screen), watch.Longest.TotalMilliseconds);
            watch.Forget();
        }
    }

    static string Name(string[] way, int last) => string.Join(" > ", way[..(last + 1)]);
}
