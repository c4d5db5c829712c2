using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;

namespace Vorrak;

/// <summary>The end of a season that went well</summary>
sealed class AnnouncementShot : ScreenShot
{
    public override string Name => "screen-announcement";

    protected override void Show() => Open(place: 2, picture: "");

    internal static void Open(int place, string picture)
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        LeagueHelper.ResultsDelayedAction = new() { ["container"] = 305, ["redmin"] = 40, ["minerals"] = 600 };
        AnnouncementData data = LeagueHelper.GetAnnouncementData(new()
        {
            ["league_level_old"] = 4,
            ["league_level_new"] = 3,
            ["place"] = place,
            ["url_image"] = picture,
            ["league_season_old"] = 7,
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
