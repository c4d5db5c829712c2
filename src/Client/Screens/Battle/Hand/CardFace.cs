using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What can be seen of a card in the hand. It draws anew only what has changed.</summary>
sealed class CardFace(UIArenaDeployWidget card)
{
    /// <summary>For cards without a picture.</summary>
    const string FallbackIcon = "ui_skull";

    /// <summary>Lower down the name covers it.</summary>
    const float LastSeenEdge = 0.93f;

    // Of the price, on a burning flame and on a cold one.
    static readonly Vector4 OnFire = Colors.Parse("#5A260E"), OnAsh = Colors.Parse("ivory");

    int icon = -1;
    int cost = int.MinValue;
    float cooldown = float.MinValue;
    bool gray;
    RarityType? rarity;

    public bool IsMirror { get; private set; }

    public void ShowName(int code) =>
        card.CardName?.text = L10N.GetCardName(StringUtils.TextForm(code), SharedBattleTables.Cards.GetCardItem(code, 1)?.Name);

    public void ShowIcon(bool mirror, int other, bool force)
    {
        if (card.HeroControlMoveCard && !force)
            return;
        IsMirror = mirror;
        card.MirrorFxObj?.Active = mirror;
        var shown = other >= 0 ? other : card.HeroControlMoveCard ? card.CardHeroMoveCode : card.Code;
        if (icon == shown)
            return;
        icon = shown;
        card.Icon.Object.Active = Show(StringUtils.TextForm(shown)) || Show(FallbackIcon);
        card.LitIcon?.Sprite = card.Icon.Sprite;

        bool Show(string id) => FormUtility.SetImageFromAtlas(card.Icon, id, resizeTargetByNativeSize: false, applyCustomPivot: false);
    }

    public void ShowCost(int value)
    {
        if (card.HeroControlMoveCard || cost == value)
            return;
        cost = value;
        card.EnergyCost?.text = StringUtils.TextForm(value);
    }

    public void ShowCooldown(float value, bool force)
    {
        if (cooldown == value && !force || card.CooldownSprite == null)
            return;
        cooldown = value;
        card.CooldownSprite.FillAmount = value;
        ShowLight();
        if (card.CooldownEdge is not { } edge)
            return;
        edge.Object.Active = value is > 0 and < LastSeenEdge;
        edge.AnchorMin = edge.AnchorMin with { Y = 1 - value };
        edge.AnchorMax = edge.AnchorMax with { Y = 1 - value };
    }

    public void ShowGray(bool value, bool force)
    {
        if (!force && (card.GrayscaleChangingLocked || gray == value))
            return;
        gray = value;
        UIExtentions.SetGrayScale(card.Icon, value);
        if (card.HeroControlMoveCard)
            UIExtentions.SetGrayScale(card.Border, value);
        card.Flame?.Sprite = Sprite.Named(value ? "flame-dark" : "flame");
        card.EnergyCost?.color = value ? OnAsh : OnFire;
        ShowLight();
    }

    public void ShowRarity(RarityType value, bool force)
    {
        if (card.HeroControlMoveCard && !force || rarity == value)
            return;
        rarity = value;
        var name = value.ToString().ToLowerInvariant();
        card.Border.Sprite = Sprite.Named(value switch
        {
            RarityType.Rare => "ui_icon_border_deploy_silver",
            RarityType.Epic => "ui_icon_border_deploy_gold",
            RarityType.Legendary => "ui_icon_border_deploy_platinum",
            _ => "ui_icon_border_deploy_bronze",
        });
        card.Window.Sprite = Sprite.Named($"card-window-{name}");
        card.Plate?.Sprite = Sprite.Named($"card-name-{name}");
    }

    // What is paid for already has its colours, although the card as a whole is still grey.
    void ShowLight() => card.LitIcon?.FillAmount = gray && cooldown > 0 ? 1 - cooldown : 0;
}
