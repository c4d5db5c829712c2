/*
 * Fills one row of a squad's member list from a MemberRow. Show copies the member's fields into
 * the texts and switches the optional parts on or off, leaving the place to ShowPlace and the gain
 * or loss to ControlPositionChangeElementsDisplay. What is seen depends on whether the member is
 * an apprentice, on showScore and on showSpectatorButton. Clicks go out through static actions
 * that hand over the widget itself, so a listener learns from Data whose row it was.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>A member of a squad, or somebody who waits at its door.</summary>
public sealed class UISquadMemberItemWidget : UIScrollItem<MemberRow>
{
    public WzText PlayerName = null!, MemberRole = null!, LevelCounter = null!, FameCounter = null!, SupportCounter = null!, LeagueScoreCounter = null!;
    public WzText RankCounter = null!, CounterPosisitionChangeText = null!;
    public Image RankIcon = null!;
    public Sprite Rank1 = null!, Rank2 = null!, Rank3 = null!, RankOther = null!;
    public SceneObject StatusUp = null!, StatusDown = null!, StatusNeutral = null!;
    public WzFontStyle PosisitionChangeUpFontStyle = null!, PosisitionChangeDownFontStyle = null!;
    public SceneObject Separator = null!, SupportLayout = null!, LeagueScoreLayout = null!, Level = null!, Online = null!, PositionChangedLayout = null!;
    public UISelectableItem SpectatorButton = null!;

    // Where bubbles point at
    public UIRect MenuButtonPopupPosition = null!, NCPopupPosition = null!;

    public static readonly UIAction<UISquadMemberItemWidget> SpectatorButtonClickEvent = new(), OnNonCombatantDescriptionClickEvent = new();

    // Called by the buttons

    public void OnSpectatorButtonClick() => InvokeUIAction(SpectatorButtonClickEvent, this);

    /// <summary>Whoever has no Points may wonder why.</summary>
    public void OnScoreClick()
    {
        // A score of 0 is still a score and opens nothing; only null does, the same case in which
        // Show writes NonCombatantAbb.
        if (Data is { Member.league_score: null })
            InvokeUIAction(OnNonCombatantDescriptionClickEvent, this);
    }

    protected override void Show(MemberRow row)
    {
        var data = row.Member;
        var waits = data.type == (int)SquadMemberRole.apprentice;
        IsOwn = RulesContext.Client.User.CheckOurNameOrUid(data.name);
        Separator.Active = row.separator;
        PlayerName.text = data.GetDisplayUserName() ?? "";
        MemberRole.Object.Active = !waits;
        MemberRole.text = L10N.GetLocalizedEnumTypeValueSquadMemberRole((SquadMemberRole)data.type);
        Online.Active = data.online_status;
        // Level and the button take turns: one is shown exactly when the other is not.
        Level.Active = !row.showSpectatorButton;
        SpectatorButton.SetActive(row.showSpectatorButton);
        LevelCounter.text = StringUtils.TextForm(data.level);
        FameCounter.text = L10N.ToDigitNumber(data.fame);

        (SupportLayout.Active, LeagueScoreLayout.Active) = (!waits && !row.showScore, !waits && row.showScore);
        SupportCounter.text = L10N.ToDigitNumber(data.squad_units_donated_weekly);
        LeagueScoreCounter.text = data.league_score is { } score ? L10N.ToDigitNumber(score) : Words.NonCombatantAbb;

        // An apprentice gets 0 whatever his rank. A member with rank 4 and Place 2 is shown as 2
        // with Rank2 when showScore is set, otherwise as 4 with RankOther.
        ShowPlace(waits ? 0 : row.showScore ? row.Place : data.rank);
        PositionChangedLayout.Active = !row.showScore && !waits;
        // A smaller rank is better, so the old one comes first: from 5 to 3 gives 2, a gain, and
        // from 3 to 5 gives -2, a loss.
        ControlPositionChangeElementsDisplay(data.old_rank - data.rank);
    }

    void ShowPlace(int place)
    {
        RankCounter.text = place == 0 ? Words.NewMemberText : StringUtils.TextForm(place);
        RankIcon.Sprite = place switch { 1 => Rank1, 2 => Rank2, 3 => Rank3, _ => RankOther };
    }

    void ControlPositionChangeElementsDisplay(int change)
    {
        (StatusUp.Active, StatusNeutral.Active, StatusDown.Active) = (change > 0, change == 0, change < 0);
        CounterPosisitionChangeText.Object.Active = change != 0;
        CounterPosisitionChangeText.text = L10N.ToDigitNumber(Math.Abs(change));
        // A change of 0 takes the down style too, which does not show because the text is hidden
        // then.
        CounterPosisitionChangeText.WzFontStyle = change > 0 ? PosisitionChangeUpFontStyle : PosisitionChangeDownFontStyle;
    }
}
