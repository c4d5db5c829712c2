using Vantorel.Engine;

namespace Vantorel;

/// <summary>A card that a spectator knows by its back until it is played.</summary>
public sealed class UISpectatorCardWidget : UIBase
{
    public Image Icon = null!, Border = null!;
    public WzText EnergyCounter = null!;
    public SceneObject CardShirt = null!, EnergyBack = null!;

    public void Deploy(CardData data)
    {
        if (HeroicCardsHelper.IsSpecialCodeForHeroes(data.Code) || SharedBattleTables.Cards.GetCardItem(data.Code, data.Level) is not { } card)
            return;
        EnergyCounter.text = StringUtils.TextForm(card.EnergyCost);
        SetupIcon(data.Code);
        SetupRarity(card.Rarity, heroCard: !string.IsNullOrEmpty(card.Slot));
        (Icon.Object.Active, Border.Object.Active, EnergyBack.Active, CardShirt.Active) = (true, true, true, false);
        Object.Get<ClipPlayer>()?.Play();
    }

    /// <summary>Whether the card has a portrait of its own.</summary>
    public bool SetupIcon(int code)
    {
        UICardPicture.SetIcon(Icon, code);
        return UICardPicture.HasPortrait(Icon, code);
    }

    public void SetupRarity(RarityType rarity, bool heroCard) => UICardPicture.SetBorder(Border, rarity, heroCard);
}
