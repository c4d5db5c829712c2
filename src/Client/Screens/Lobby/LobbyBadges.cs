/*
 * Counts what is new for the player and puts the numbers on the achievements button and the
 * central monitors. Each check hands a callback to bridge.GetUIForm and reads its sources afresh,
 * so the checks can run singly or together through Refresh. Only the shop check leaves something
 * behind: it saves the cards on sale in the player prefs and compares the next sale with them.
 */
namespace Vorrak;

/// <summary>What the badges of the Bridge say: where something new waits for the player.</summary>
sealed class LobbyBadges(MainVorrakBuilderTool bridge)
{
    const string CardsToday = "shop_cards_today";

    static LibModel Model => LibModel.Instance;

    public void Refresh()
    {
        CheckUnclaimedAchievements();
        CheckCardsForAvailableUpdatesInActiveDeck();
        CheckNewShopItems();
        CheckAvailableLessons();
        RefreshSquadButtonCounter();
    }

    public void CheckUnclaimedAchievements() => bridge.GetUIForm<UIFormNonCockpitButtons>(static form =>
    {
        QuestsHelper.get.Init();
        form.SetAchievementsCount(QuestsHelper.get.GetUnclaimedAchievementsCount + SharedBattleAchievements.GetUnclaimedAchievementsCount);
    });

    public void CheckCardsForAvailableUpdatesInActiveDeck() => bridge.GetUIForm<UIFormCentralMonitors>(static form =>
    {
        var presets = PresetManager.Instance;
        var deck = presets.GetTechsForPresetNew(presets.GetSelectedOrActivePreset()).Values;
        // Code 0 is sorted out before GetCardItem is asked for it.
        form.SetUpgradesCount(deck.Count(code => code != 0 && presets.GetCardItem(code).CanUpgrade(0)), presets.GetNewCardsCount());
    });

    public void CheckAvailableLessons() =>
        bridge.GetUIForm<UIFormCentralMonitors>(static form => form.SetLessonsCounter(AcademyHelper.GetAvailableAndNotClaimedLessonsCount()));

    public void RefreshSquadButtonCounter() => bridge.GetUIForm<UIFormCentralMonitors>(static form => form.UpdateSquadButtonCounter());

    public void CheckNewShopItems() => bridge.GetUIForm<UIFormCentralMonitors>(static form =>
    {
        var (wasVisited, hasOffer) = (ShopVisits.WasToday, SpecialOffersHelper.HasSpecialOffer());
        if (hasOffer && !wasVisited)
            form.ShopIconStartPulse();
        else
            form.ShopIconStopPulse();
        // After a visit today, and without an offer, the saved list stays as it is too, because
        // the write stands at the end.
        if (wasVisited && !hasOffer)
        {
            form.ShopCounter.HideCounter();
            return;
        }
        var cards = CardsOnSale();
        // An offer outranks wanted cards, and those outrank merely new ones. With 5, 7 and 9 on
        // sale, none wanted, and 5 and 7 known, the counter gets 1. Without a readable list it is
        // left alone.
        if (hasOffer)
            form.ShopCounter.ShowImportantCounter();
        else if (cards.Count(IsWanted) is > 0 and var wanted)
            form.ShopCounter.SetValue(wanted, important: true);
        else if (Known() is { } known)
            form.ShopCounter.SetValue(cards.Count(code => !known.Contains(code)));
        // Written after the comparison, or no card would ever count as new.
        PlayerPrefsManager.SetString(CardsToday, Json.Write(cards));
    });

    /// <summary>
    /// Without a world or a shop section the list is empty.
    /// </summary>
    static List<int> CardsOnSale() =>
    [
        .. from offer in Model.our_world?.Map(GlobalConstants.WorldSections.VorrakTechsShop)?.Keys ?? Enumerable.Empty<string>()
           let code = Model.Ours.CardOnSale(offer).Code
           where code != 0
           select code,
    ];

    static bool IsWanted(int code) =>
        PresetManager.ContainsItemInPresetByCode(PresetManager.Instance.GetActiveDeckNew(), code) || !RulesContext.Client.Cards.CardIsFoundCurrentWorld(code);

    /// <summary>The cards at the last look; null when there was none, or when it can't be read.</summary>
    static List<int>? Known() => Json.TryRead<List<int>>(PlayerPrefsManager.GetString(CardsToday));
}
