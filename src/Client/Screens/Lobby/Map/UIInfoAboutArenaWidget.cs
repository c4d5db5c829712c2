/*
 * Fills one arena's page from an InfoAboutArenaData. Show writes the texts, puts away the sections
 * for which the arena has nothing, and spreads crates and cards over widgets that already stand on
 * the page, switching off those left over. Apart from that, OnFormCanvasEnableChanged switches the
 * crates' pictures off and on, and _disabledHarvesters carries the crates from the one call to the
 * other.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.InfoAboutArenaStrings;

namespace Vorrak;

/// <summary>All that an arena offers, on one page: what a won evening pays, the crates, the cards, and what squads there may ask and send.</summary>
public sealed class UIInfoAboutArenaWidget : UIScrollItem<InfoAboutArenaData>
{
    public WzText VictoryPrizeText = null!, PerDayText = null!, TrophyLimitText = null!, RequestsText = null!;
    public SceneObject TrophyLimitLayout = null!, BattleRewardsLayout = null!, CardsLayout = null!;

    /// <summary>As many as any arena has.</summary>
    public List<UIProfileCardWidget> cards = [];
    public List<UIArenaRewardInfoWidget> rewardWidgets = [];

    /// <summary>Rows that are away when nothing is in them.</summary>
    public SceneObject[] rows = [];

    public bool RotateHarvesters = true;

    // Each a number with the word for such cards
    public WzText RequestCommonCounter = null!, RequestRareCounter = null!, DonateCommonCounter = null!, DonateRareCounter = null!;
    public WzText RequestCommonText = null!, RequestRareText = null!, DonateCommonText = null!, DonateRareText = null!;

    /// <summary>Crates whose pictures stand still because the page is covered.</summary>
    readonly List<UIArenaRewardInfoWidget> _disabledHarvesters = [];

    /// <summary>
    /// False switches off the picture of every crate and remembers the crate; true switches on just
    /// the remembered ones and forgets them. So true without a false before it changes nothing, and
    /// a second false in a row merely sets the same pictures again.
    /// </summary>
    public void OnFormCanvasEnableChanged(bool enabled)
    {
        if (!enabled)
            _disabledHarvesters.AddRange(rewardWidgets);
        foreach (var crate in _disabledHarvesters)
            crate.iconRenderer.Object.Active = enabled;
        if (enabled)
            _disabledHarvesters.Clear();
    }

    /// <summary>
    /// The interval comes from the rules' constants and not from the arena, so it is written on
    /// enabling and Show leaves it alone.
    /// </summary>
    protected override void OnEnabled() => RequestsText.text = L10N.Format(Words.RequestsFormat,
        [FormUtility.FormatSecondsWithoutZeros(RulesContext.Client.Config.Constants.donate_request_interval, returnThree: false, shortTimeNames: false)]);

    protected override void Show(InfoAboutArenaData arena)
    {
        // The arena with index 0 shows no trophy limit; its text is still written below, but
        // within a layout that is switched off.
        TrophyLimitLayout.Active = arena.ArenaIndex != 0;
        BattleRewardsLayout.Active = arena.HarvesterData.Count > 0;
        CardsLayout.Active = arena.CardsData.Count > 0;
        TrophyLimitText.text = L10N.Format(Words.TrophyLimitText, [L10N.ToDigitNumber(arena.TrophyLimit)]);
        VictoryPrizeText.text = L10N.Format(Words.VictoryPrizeText, [$"{ResourceType.minerals}", arena.BattleRewardMinerals]);
        PerDayText.text = L10N.Format(Words.PerDayText, [arena.BattleRewardsPerDay]);

        ShowCount(RequestCommonCounter, RequestCommonText, arena.RequestSize, RarityType.Common);
        ShowCount(RequestRareCounter, RequestRareText, arena.RequestSizeRare, RarityType.Rare);
        ShowCount(DonateCommonCounter, DonateCommonText, arena.MaxDonationCount, RarityType.Common);
        ShowCount(DonateRareCounter, DonateRareText, arena.MaxDonationCountRare, RarityType.Rare);

        // The loop runs over the widgets, not the data: with four widgets and two crates, the
        // first two are filled and the others switched off. Widgets are reused between arenas, so
        // each is set either way.
        for (var i = 0; i < rewardWidgets.Count; i++)
        {
            rewardWidgets[i].Object.Active = i < arena.HarvesterData.Count;
            if (i >= arena.HarvesterData.Count)
                continue;
            rewardWidgets[i].rotateHarvester = RotateHarvesters;
            rewardWidgets[i].RefreshBase(arena.HarvesterData[i]);
        }
        for (var i = 0; i < cards.Count; i++)
        {
            cards[i].Object.Active = i < arena.CardsData.Count;
            if (i < arena.CardsData.Count)
                cards[i].Refresh(arena.CardsData[i]);
        }
        // This has to follow both loops, because it reads the Active flags they have just set.
        // Children without a UIBase do not count, so a row that holds nothing else goes away.
        foreach (var row in rows)
            row.Active = row.Children.Any(static one => one.Active && one.Get<UIBase>() != null);
    }

    /// <summary>
    /// A count of 10 puts "x10" in the counter; the word is asked for in the form that fits 10 but
    /// without the number, which would otherwise stand there twice.
    /// </summary>
    static void ShowCount(WzText counter, WzText word, int count, RarityType rarity) =>
        (counter.text, word.text) = ($"x{count}", L10N.GetPluralOfRarityTypeEnum(count, rarity, withoutDigitalValue: true));
}
