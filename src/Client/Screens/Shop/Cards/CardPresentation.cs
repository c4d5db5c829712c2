using System.Numerics;

namespace Vantorel;

/// <summary>Presents a card that was bought, if it is a notable one.</summary>
static class CardPresentation
{
    /// <param name="isNew">Whether the player lacked it before.</param>
    /// <param name="from">Where it lies on its canvas.</param>
    /// <returns>False for a card that is nothing special.</returns>
    public static bool Show(ToolBase screen, int code, int count, bool isNew, Vector3 from, Action? ended)
    {
        var card = PresetManager.Instance.GetCardItem(code)!;
        card.Count = count;
        if (!card.ShouldStartCardDiscoveredAnimation(isNew))
            return false;
        screen.OpenInstead(new CardDiscoveredTool(screen.View, code, from, ended, UIFormCardsDiscovered.CardType.BuyTech,
            card.GetCustomCardDiscoveredToolUpText(isNew), card.GetCustomCardDiscoveredToolSound(isNew)));
        return true;
    }
}
