using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Where the pointer reaches a card: on the card itself, or anywhere on the screen while it is chosen.</summary>
sealed class CardReach(UIArenaDeployWidget card)
{
    const float TriggerOversize = 200;

    UIRect? screen;
    (Vector2 Screen, Vector3 Card, Vector3 Scale) covered;

    public bool IsExpanded => screen != null;

    public void Expand()
    {
        screen = card.Object.GetAbove<UIFormDeployVorrak>()?.Root;
        if (screen == null)
            return;
        // Under its neighbours, which must still be reached.
        card.Object.SiblingIndex = 0;
        covered = default;
        Follow();
    }

    public void Reset()
    {
        screen = null;
        card.Trigger.SizeDelta = card.Body.Size;
        card.Trigger.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>The window may change its size while the card is chosen, and the card may still be on its way.</summary>
    public void Follow()
    {
        if (screen == null || covered == (screen.Size, card.Object.Position, card.Object.LocalScale) || card.Object.LocalScale.X <= 0)
            return;
        covered = (screen.Size, card.Object.Position, card.Object.LocalScale);
        card.Trigger.Object.Position = screen.Object.Position;
        card.Trigger.SizeDelta = (screen.Size + new Vector2(TriggerOversize)) / covered.Scale.X;
    }
}
