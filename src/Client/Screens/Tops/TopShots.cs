/*
 * Shows the window of the best with made-up lists, so that no server is needed. Each shot goes
 * through TopShot.Open, which sets up the user, puts an answer of its own into TopHelper.Request,
 * and only then opens a TopTool and clicks the wanted tab. TopExample builds the responses; its
 * squad ids tie the harbour folk to the squads.
 */
using System.Globalization;

namespace Vantorel;

/// <summary>The list of a lone player's harbour, who has just won a few evenings</summary>
sealed class TopShot : ScreenShot
{
    /// <summary>
    /// Harbour lists the player with 30 less than this, so the list is behind the user's own 95 and
    /// the row has to be brought up to date.
    /// </summary>
    const int Shine = 95;

    public override string Name => "screen-top";

    protected override void Show() => Open(TopExample.Harbour("Marlow", Shine));

    internal static void Open(TopResponse? players, int tab = 0)
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        (rules.User.userName, rules.User.displayName, rules.User.fame, rules.User.level) = ("Marlow", "Marlow", Shine, 3);
        // Answers at once and as JSON text, so the helper parses it like a server's answer. It
        // must be in place before the tool opens, since the window asks for its list straight
        // away.
        TopHelper.get.Request = (path, callback) => callback(players == null ? "sf_is_not_connected" : null,
            players == null ? null : path == GamePaths.TOP_PLAYERS ? Json.Write(players) : Json.Write(TopExample.Squads()));
        var screen = new TopTool(null);
        screen.SetupTool();
        // The tool opens on the tab remembered from last time, so the wanted one is clicked
        // explicitly.
        screen.GetUIForm<UIFormUniversal>(window => window.OnTabButtonClickEventHandler(window.TabButtons[tab]));
    }
}

/// <summary>Squads, as on a server with many players</summary>
sealed class TopSquadsShot : ScreenShot
{
    public override string Name => "screen-top-squads";

    /// <summary>
    /// The players must not be null here, or Open would answer the request for squads with an error
    /// too.
    /// </summary>
    protected override void Show() => TopShot.Open(TopExample.Harbour("Marlow", 0), tab: 1);
}

/// <summary>No server answers.</summary>
sealed class TopFailedShot : ScreenShot
{
    public override string Name => "screen-top-failed";

    /// <summary>
    /// Null makes each request end in an error; the helper then has no record, and the tool shows
    /// its failure pane.
    /// </summary>
    protected override void Show() => TopShot.Open(players: null);
}

/// <summary>Lists of the best, for pictures and tests.</summary>
static class TopExample
{
    /// <summary>
    /// Squad ids by arena index, 0 for none; 4 to 6 are the last three names in Squads. It must
    /// have an entry for each arena.
    /// </summary>
    static readonly int[] SquadOfFolk = [0, 4, 4, 4, 5, 5, 5, 0, 6, 6];

    /// <summary>One player among the harbour folk.</summary>
    public static TopResponse Harbour(string player, int shine)
    {
        var folk = RulesContext.Client.Config.Value<JsonMap>("vorrak_arenas")!.Values.Cast<JsonMap>()
            .Select((arena, i) => new TopResponse.TopData
            {
                name = $"{arena.Get("Rival", "")} (bot)",
                lvl = i + 1,
                fame = 30 * (i * 7 % 10),
                old_fame = 30 * (i * 3 % 10),
                squad_id = SquadOfFolk[i],
            }).ToList();
        // No places are given, because TopPlayersList numbers the best itself. The latest possible
        // next keeps the list from running out.
        return new()
        {
            next = int.MaxValue,
            squads = Squads().squads,
            top100 = [.. folk.Append(new() { name = player, lvl = 3, fame = shine - 30, old_fame = 10 }).OrderByDescending(entry => entry.fame)],
        };
    }

    public static TopSquadsResponse Squads()
    {
        string[] names = ["Red Gannets", "Wind Otters", "Low Tide", "Early Kettles (bots)", "Late Biscuits (bots)", "Old Wicks (bots)"];
        var constants = RulesContext.Client.Config.Constants;
        // Places shift by two and wrap round: the first squad was third and gains 2, the fifth was
        // first and loses 4. The keys of squads are the ids as text, as the lookups expect.
        return new()
        {
            next = int.MaxValue,
            top500 = [.. names.Select((_, i) => new TopSquadsResponse.TopData
            {
                squad_id = i + 1,
                place = i + 1,
                old_place = (i + 2) % names.Length + 1,
                total_fame = 48120 / (i + 1),
                members_count = 42 / (i + 1),
            })],
            squads = names.Select((name, i) => (i, name)).ToDictionary(squad => (squad.i + 1).ToString(CultureInfo.InvariantCulture), squad => new TopSquadInfo
            {
                name = squad.name,
                lvl = 1,
                league_level = squad.i % 6,
                badge = BadgeOf(squad.i),
            }),
        };

        SyncData.Badge BadgeOf(int i)
        {
            var badge = new SyncData.Badge { IconIndex = i, BorderIndex = i, BackIndex = i };
            badge.UpdateColorByIndex(constants, i);
            return badge;
        }
    }
}
