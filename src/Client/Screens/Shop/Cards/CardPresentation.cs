using System.Numerics;

namespace Vantorel;

/// <summary>Presents a card that was bought, if it is a notable one.</summary>
static class CardPresentation
{
    /// <param name="purchase">What has brought it.</param>
    /// <param name="from">Where it lies on its canvas.</param>
    /// <returns>False for a card that is nothing special.</returns>
    public static bool Show(ToolBase screen, int code, ActionBase purchase, Vector3 from, Action? ended)
    {
        var card = PresetManager.Instance.GetCardItem(code)!;
        card.Count = purchase.DiffInPath(GlobalConstants.WorldSections.VorrakTechs, $"{code}", "count", dry: false);
        var isNew = purchase.Changes != null && PlayerCards.WasFoundBy(purchase.Changes, code);
        if (!card.ShouldStartCardDiscoveredAnimation(isNew))
            return false;
        screen.OpenInstead(new CardDiscoveredTool(screen.View, code, from, ended, UIFormCardsDiscovered.CardType.BuyTech,
            card.GetCustomCardDiscoveredToolUpText(isNew), card.GetCustomCardDiscoveredToolSound(isNew)));
        return true;
    }
}
