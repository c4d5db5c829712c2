using Vantorel.Engine;

namespace Vantorel;

/// <summary>Every part of the squads' badges, in the colours of all leagues: large, and as small as on a plate.</summary>
sealed class BadgeSheet : ShotScene
{
    const int Leagues = 6;

    public override string Name => "badges";

    public override void Build()
    {
        Services.StartWithContent();
        Shots.Find("BadgeSheet")!.Build();
        var constants = RulesContext.Client.Config.Constants;
        var first = Scene.First<Grid>()!.Object.Children[0];
        for (var i = 0; i < SyncData.Badge.ITEMS_PER_ATLAS; i++)
        {
            var badge = new SyncData.Badge { IconIndex = i, BorderIndex = i, BackIndex = i };
            badge.UpdateColorByIndex(constants, i % constants.badge_icon_colors!.Count);
            var pair = i == 0 ? first : first.Copy(first.Parent);
            pair.Active = true;
            foreach (var widget in pair.Children)
                widget.Get<UIBadgeWidget>()!.InitWithBadge(badge, LeagueHelper.GetShieldLeagueColors(i % Leagues));
            // The same once more, as a picture
            var picture = BadgeWidgetHelper.GetRTTUIBageWidgetWithPlate(badge, i % Leagues)!;
            picture.Object.SetParent(pair, keepWorld: false);
            (picture.Rect.AnchoredPosition, picture.Rect.SizeDelta) = (new(52, 30), new(40));
        }
    }
}
