using Vantorel;
using ButtonsVisibility = Vorrak.UIFormCardInfo.ButtonsVisibility;

namespace Vorrak;

/// <summary>The page of a card: what it is and does, with the way to its next level.</summary>
public sealed class CardInfoTool : ToolBase
{
    /// <param name="cardLevel">The level whose numbers are shown.</param>
    /// <param name="useChangeCardAction">Called after the page has closed by its use button.</param>
    /// <param name="upgradeCardAction">What the opener does after a raise. It answers true when the page shall celebrate, false when it shall close.</param>
    public CardInfoTool(MapView? view, int cardCode, int cardLevel, Action? useChangeCardAction = null, Action<Action<bool>>? upgradeCardAction = null,
        UseChangeButtonMode useButton = UseChangeButtonMode.None, ButtonsVisibility showUseUpgradeButtons = ButtonsVisibility.None,
        bool dontShowProgress = false, string? customUseButtonText = null, bool useButtonIsGrayscaled = false, bool closeAfterUpgradeAnimation = false,
        Action? completedCallback = null) : base(view) => NotYet.Say("Cards have no page");

    public enum UseChangeButtonMode
    {
        None = 0,
        Change = 1,
        Use = 2,
    }

    /// <summary>Shows the card as it is now.</summary>
    public void RefreshFormCardInfo() { }

    public void StopVisualUpgradeAnimations() { }

    public void RefreshFormCardInfoUpgradeNextButton() { }
}
