/*
 * Draws the picture, price, cooldown cover, greyness and frame of one hand card onto the parts of
 * its widget. The methods for these each remember the value drawn last and return early when it
 * comes again, so frequent calls cost little. They do not build on one another, but the widget's
 * Code must be set before ShowIcon falls back on it. What force overrides differs from method to
 * method.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What can be seen of a card in the hand. It draws anew only what has changed.</summary>
sealed class CardFace(UIArenaDeployWidget card)
{
    /// <summary>Lower down the name covers it.</summary>
    const float LastSeenEdge = 0.93f;

    // The edge keeps within the window, whose upper corners are cut.
    const float EdgeInset = 2, Shoulder = 16;

    // Of the price, on a burning flame and on a cold one.
    static readonly Vector4 OnFire = Colors.Parse("#5A260E"), OnAsh = Colors.Parse("ivory");

    /// <summary>A card that cannot be played keeps its colours, so that the player can plan with it.</summary>
    public static readonly Vector4 Unlit = Colors.Parse("#BDBBD2");

    int icon = -1;
    /// <summary>
    /// Starts far outside real prices, so that a first price of 0 is still drawn.
    /// </summary>
    int cost = int.MinValue;
    float cooldown = float.MinValue;
    /// <summary>
    /// Starts as not gray, so a first ShowGray(false) draws nothing unless it is forced.
    /// </summary>
    bool gray;
    RarityType? rarity;

    public bool IsMirror { get; private set; }

    public void ShowName(int code) =>
        card.CardName?.text = L10N.GetCardName(StringUtils.TextForm(code), SharedBattleTables.Cards.GetCardItem(code, 1)?.Name);

    /// <summary>
    /// Force only lets the hero's move card through; an unchanged picture is skipped even then. A
    /// negative number for other means the card's own code.
    /// </summary>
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
        // The fallback picture is tried only when the first one fails; if both fail, the icon is
        // hidden.
        card.Icon.Object.Active = Show(StringUtils.TextForm(shown)) || Show(DebugTool.CardsItemsFallbackIconId);

        bool Show(string id) => FormUtility.SetImageFromAtlas(card.Icon, id);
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
        // Without a sprite the value is not remembered either.
        if (cooldown == value && !force || card.CooldownSprite == null)
            return;
        cooldown = value;
        card.CooldownSprite.FillAmount = value;
        if (card.CooldownEdge is not { } edge)
            return;
        edge.Object.Active = value is > 0 and < LastSeenEdge;
        var height = card.CooldownSprite.Rect.Size.Y;
        // The inset counts on both sides. At a height of 100, a value of 0.5 gives 2 and X = -4,
        // while 0.1, near the top, gives 16 - 10 = 6 and X = -12.
        edge.SizeDelta = edge.SizeDelta with { X = -2 * Math.Max(EdgeInset, Shoulder - value * height) };
        edge.AnchorMin = edge.AnchorMin with { Y = 1 - value };
        edge.AnchorMax = edge.AnchorMax with { Y = 1 - value };
    }

    public void ShowGray(bool value, bool force)
    {
        // While locked, the value is not remembered, so a later call still sees the difference.
        if (!force && (card.GrayscaleChangingLocked || gray == value))
            return;
        gray = value;
        card.Icon.Color = card.Window.Color = card.Border.Color = value ? Unlit : Vector4.One;
        card.Flame?.Sprite = Sprite.Named(value ? "flame-dark" : "flame");
        card.EnergyCost?.color = value ? OnAsh : OnFire;
    }

    public void ShowRarity(RarityType value, bool force)
    {
        if (card.HeroControlMoveCard && !force || rarity == value)
            return;
        rarity = value;
        var (window, plate) = value switch
        {
            RarityType.Rare => ("card-window-rare", "card-name-rare"),
            RarityType.Epic => ("card-window-epic", "card-name-epic"),
            RarityType.Legendary => ("card-window-legendary", "card-name-legendary"),
            _ => ("card-window-common", "card-name-common"),
        };
        card.Border.Sprite = Sprite.Named(GlobalConstants.FormCardInfoConstants.GetBorderIdByRarity(value, deploy: true, heroCard: false));
        card.Window.Sprite = Sprite.Named(window);
        card.Plate?.Sprite = Sprite.Named(plate);
    }
}
