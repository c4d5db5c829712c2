/*
 * Fills one row of a squad list from its SquadInfo; the shield's colours follow the listed squad's
 * own league level, and the member limit comes from the config, the same for each row.
 */
namespace Vantorel;

/// <summary>A squad in a list.</summary>
public sealed class UISquadItemWidget : UIScrollItem<SyncData.SquadInfo>
{
    public UIBadgeWidget Badge = null!;
    public WzText SquadName = null!;
    public WzText MembersCounter = null!;
    public WzText FameCounter = null!;

    protected override void Show(SyncData.SquadInfo data)
    {
        Badge.InitWithBadge(data.badge, LeagueHelper.GetShieldLeagueColors(data.GetLeagueLevel()));
        SquadName.text = data.name ?? "";
        MembersCounter.text = $"{data.members_count}/{RulesContext.Client.Config.Constants.squad_max_members}";
        FameCounter.text = L10N.ToDigitNumber(data.total_fame);
    }
}
