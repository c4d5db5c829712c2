/*
 * Fills a window with all configured cards and connects its two halves: a press on a card, or on
 * its sounds button, hands that card's data to the list of sounds below, which plays them. The
 * data is gathered once, when the window is set up.
 */
namespace Vantorel;

/// <summary>Lets testers listen to all that is heard of a card.</summary>
sealed class SoundAuditionTool : ToolBase
{
    public SoundAuditionTool(MapView? view) : base(view) => HasWindow<UISoundAudition>((audition, _) =>
    {
        // Subscribed before the cards are filled in, so that no press can be missed.
        Subscribe(audition.Cards.CardItemClickedEvent, audition.Sounds.RefreshButtons);
        Subscribe(audition.Cards.CardItemSoundsButtonClickedEvent, audition.Sounds.RefreshButtons);
        audition.Cards.RefreshCardsItems(new() { DataList = [.. Cards()] });
    });

    /// <summary>
    /// Each clip is an entry of its own: a sound with three variations gives three. A sound without
    /// an audio group adds none, and a card missing from the battle tables gets the default rarity.
    /// </summary>
    static IEnumerable<SoundBuildCardData> Cards() =>
        from record in RulesContext.Client.Config.Value<JsonMap>("vorrak_cards")!.Values.OfType<JsonMap>()
        let code = record.Get("code", 0)
        select new SoundBuildCardData
        {
            Code = code,
            Name = record.Get("Name", ""),
            Rarity = SharedBattleTables.Cards.GetCardItem(code, 1)?.Rarity ?? default,
            Sounds = [.. from sound in new ActorNeeds(code, ActorSide.b).Sounds
                         from take in WzAudioManager.get.GetAudioGroup(sound)?.GetClipVariations() ?? []
                         select new SoundBuildCardData.VariationInfo(sound, take.clip_name)],
        };
}

/// <summary>The cards, and below them what is heard of the chosen one</summary>
public sealed class UISoundAudition : UIWindowContent
{
    public UISoundBuildCardsContentWidget Cards = null!;
    public UISoundBuildCardSoundsContentWidget Sounds = null!;
}
