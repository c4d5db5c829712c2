using Vantorel.Engine;

namespace Vorrak;

/// <summary>The lantern of a card, for widgets that only have to show which card they mean.</summary>
public sealed class UICardPicture : Component
{
    public Image Border = null!;
    public Image Icon = null!;
    public SceneObject? EnergyCostCounterGroup;
    public WzText? EnergyCostCounter;

    /// <param name="cost">Whether its price is shown.</param>
    public void Show(int code, bool cost = true)
    {
        var card = SharedBattleTables.Cards.GetCardItem(code, 1);
        SetBorder(Border, card?.Rarity ?? RarityType.Common, heroCard: !string.IsNullOrEmpty(card?.Slot));
        Icon.Object.Active = SetIcon(Icon, code);
        EnergyCostCounterGroup?.Active = cost && card is { EnergyCost: > 0 };
        EnergyCostCounter?.text = StringUtils.TextForm(card?.EnergyCost ?? 0);
    }

    /// <summary>The frame of the lantern.</summary>
    /// <param name="heroCard">The card is a part of a Captain.</param>
    internal static void SetBorder(Image? border, RarityType rarity, bool heroCard) =>
        border?.Sprite = Sprite.Named(GlobalConstants.FormCardInfoConstants.GetBorderIdByRarity(rarity, deploy: false, heroCard));

    /// <summary>The card's portrait, or the sign for cards without one. Tells whether there was either.</summary>
    internal static bool SetIcon(Image? icon, int code) => code != 0 && (HasPortrait(icon, code) || Set(icon, DebugTool.CardsItemsFallbackIconId));

    /// <summary>The same in the colours of the other side, as its crew wears them on the field.</summary>
    internal static bool SetEnemyIcon(Image? icon, int code) =>
        code != 0 && Set(icon, StringUtils.TextForm(code) + ArenaObjectsPool.ENEMY_PREFAB_SUFIX) || SetIcon(icon, code);

    internal static bool HasPortrait(Image? icon, int code) => code != 0 && Set(icon, StringUtils.TextForm(code));

    static bool Set(Image? icon, string id) => FormUtility.SetImageFromAtlas(icon, id);
}
