using AnnouncementData = Vorrak.UIFormAnnouncement.AnnouncementData;

namespace Vantorel;

/// <summary>The end of a season that went well</summary>
sealed class AnnouncementShot : ScreenShot
{
    public override string Name => "screen-announcement";

    protected override void Show()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        LeagueHelper.ResultsDelayedAction = new() { ["container"] = 305, ["redmin"] = 40, ["minerals"] = 600 };
        AnnouncementData data = LeagueHelper.GetAnnouncementData(new()
        {
            ["league_level_old"] = 4,
            ["league_level_new"] = 3,
            ["place"] = 2,
            ["league_season_old"] = 7,
        });
        new AnnouncementTool(null, data).SetupTool();
    }
}
