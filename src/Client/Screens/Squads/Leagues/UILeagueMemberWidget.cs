using Vantorel.Engine;

namespace Vantorel;

/// <summary>One squad in the table of a league: its place, whether it would rise or sink now, and what the place is paid.</summary>
public sealed class UILeagueMemberWidget : UIScrollItem<SyncData.LeagueMemberData>
{
    public WzText SquadName = null!, PlaceText = null!, ScoreCounter = null!;
    public UIBadgeWidget Badge = null!;

    // What the place stands on
    public Image PlaceImage = null!;
    public Sprite FirstPlaceSprite = null!, SecondPlaceSprite = null!, ThirdPlaceSprite = null!, OtherPlaceSprite = null!;

    // Places gained since the last standings
    public SceneObject PositionUp = null!, PositionDown = null!, PositionIsTheSame = null!;
    public WzText PositionChangeText = null!;

    /// <summary>Shown for places that are paid.</summary>
    public UISelectableItem RewardItem = null!;

    // The squad's name tells where it goes.
    public WzFontStyle UpFontStyle = null!, DownFontStyle = null!, DefaultFontStyle = null!, CannotDownFontStyle = null!;

    /// <summary>Where the menu of the row opens.</summary>
    public UIRect MenuPopupPosition = null!;

    public static readonly UIAction<UILeagueMemberWidget> LeagueRewardClickEvent = new();

    /// <summary>What the place is paid; null for nothing.</summary>
    public JsonMap? Reward { get; private set; }

    public void OnRewardClick() => InvokeUIAction(LeagueRewardClickEvent, this);

    protected override void Show(SyncData.LeagueMemberData data)
    {
        var squad = LibModel.Instance.Squad;
        var ours = squad.OurSquadBasicInfo;
        var level = ours?.GetLeagueLevel() ?? 0;
        IsOwn = data.id == squad.squadId;
        SquadName.text = data.name ?? "";
        SquadName.WzFontStyle = data.progression switch
        {
            -1 => level == LeagueHelper.Now.LeagueLevels ? CannotDownFontStyle : DownFontStyle,
            1 => UpFontStyle,
            _ => DefaultFontStyle,
        };
        PlaceText.text = StringUtils.TextForm(data.league_place);
        PlaceImage.Sprite = data.league_place switch { 1 => FirstPlaceSprite, 2 => SecondPlaceSprite, 3 => ThirdPlaceSprite, _ => OtherPlaceSprite };
        ScoreCounter.text = $"{L10N.ToDigitNumber(data.league_score)} <sprite=score>";
        // All squads of a table sail in the same league.
        Badge.InitWithBadge(data.badge, LeagueHelper.GetShieldLeagueColors(level));
        ControlPositionChangeElementsDisplay(data.position_changed);
        Reward = LeagueHelper.GetReward(level, data.league_place);
        RewardItem.SetActive(Reward != null);
    }

    void ControlPositionChangeElementsDisplay(int positionChange)
    {
        (PositionUp.Active, PositionDown.Active, PositionIsTheSame.Active) = (positionChange > 0, positionChange < 0, positionChange == 0);
        PositionChangeText.Object.Active = positionChange != 0;
        PositionChangeText.text = StringUtils.TextForm(positionChange);
    }
}
