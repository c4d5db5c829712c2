/*
 * Opens the announcement of a season's end with made-up results, in three variants that differ by
 * place, picture and unpaid. Open gives the client's rules a starting world, puts the order to be
 * paid into a static of LeagueHelper, and then builds the data and the tool.
 */
using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;

namespace Vorrak;

/// <summary>The end of a season that went well</summary>
sealed class AnnouncementShot : ScreenShot
{
    public override string Name => "screen-announcement";

    protected override void Show() => Open(place: 2, picture: "");

    internal static void Open(int place, string picture, string unpaid = "")
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        // With unpaid set the order is empty, not null: AnnouncementTool gives up paying only on
        // null, so it still carries out this one after the fade.
        LeagueHelper.ResultsDelayedAction = unpaid != "" ? [] : new() { ["container"] = 305, ["redmin"] = 40, ["minerals"] = 600 };
        AnnouncementData data = LeagueHelper.GetAnnouncementData(new()
        {
            ["league_level_old"] = 4,
            ["league_level_new"] = 3,
            ["place"] = place,
            ["url_image"] = picture,
            ["league_season_old"] = 7,
            ["unpaid"] = unpaid,
        });
        new AnnouncementTool(null, data).SetupTool();
    }
}

/// <summary>The same for the first of a table</summary>
sealed class AnnouncementOfFirstShot : ScreenShot
{
    public override string Name => "screen-announcement-first";

    protected override void Show() => AnnouncementShot.Open(place: 1, picture: "league-triumph");
}

/// <summary>The same for somebody who came aboard later</summary>
sealed class AnnouncementForGuestShot : ScreenShot
{
    public override string Name => "screen-announcement-guest";

    protected override void Show() => AnnouncementShot.Open(place: 1, picture: "league-triumph", unpaid: "guest");
}
