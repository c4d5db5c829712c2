/*
 * Fills one row of the squads' list from its data, with badge colours by league and the member
 * count against the configured maximum.
 */
namespace Vorrak;

/// <summary>A squad among the best.</summary>
public sealed class UIArenaTopSquadsWidget : UITopRow<SyncData.SquadInfo>
{
    public WzText SquadNameText = null!;
    public WzText UpTextSpriteRight = null!;

    protected override void Show(SyncData.SquadInfo data)
    {
        IsOwn = data.selected || LibModel.Instance.Squad.OurSquadBasicInfo?.id == data.id;
        SquadNameText.text = data.name ?? "";
        UpTextSpriteRight.text = $"{data.members_count}/{RulesContext.Client.Config.Constants.squad_max_members}";
        Badge.InitWithBadge(data.badge, LeagueHelper.GetShieldLeagueColors(data.GetLeagueLevel()));
        CounterFameSprite.text = L10N.ToDigitNumber(data.total_fame);
        // Positive for a climb: from place 3 to place 1 gives 2.
        ShowPlace(data.place, data.old_place - data.place);
    }
}
