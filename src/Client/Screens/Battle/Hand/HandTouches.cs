using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps the camera and the cards out of each other's way: two fingers move the camera, and a finger on the hand does not.</summary>
sealed class HandTouches(UIFormDeployVorrak hand)
{
    const double VorrakCameraLockedResetDelay = 1;

    readonly HashSet<int> letGo = [];
    readonly CardsHold pinch = new();
    readonly TouchHold finger = new();
    int previousTouches;
    bool wasPinch;
    double unlockAt = double.MaxValue;

    /// <summary>Two fingers have moved the camera, and not all of them have left yet.</summary>
    public bool HavePinched { get; private set; }

    public void FollowPinch()
    {
        var isPinch = VorrakCamera.isInstantinated && VorrakCamera.get.DualTouchActive();
        HavePinched = isPinch || HavePinched && ArenaTouchControl.get.touchCount > 0;
        if (isPinch == wasPinch)
            return;
        wasPinch = isPinch;
        if (isPinch)
        {
            pinch.Begin();
            LetGoAll();
            // The finger that leaves last plays no chosen card.
            Pointer.ForgetClicks();
        }
        else
        {
            pinch.End();
            letGo.Clear();
            if (hand.ContainsSelectedVisualStateItemInSelectedItems(out var chosen))
                chosen.ExpandTriggerColliderFullScreen();
        }
    }

    /// <summary>The arena shows a card, although a pinch has taken it out of the player's hand.</summary>
    public void TellOnArena(int code, bool isOnArena)
    {
        if (isOnArena && letGo.Remove(code))
            hand.InvokeUIAction(hand.ResetGhostEvent, new UIEventArgsWithObj(hand, code));
    }

    /// <summary>Lays a card back into its slot, out of the player's fingers. One that was chosen by a click stays chosen.</summary>
    public void LetGo(UIArenaDeployWidget card)
    {
        var isChosen = card.CurrentVisualState == UIArenaDeployWidget.VisualState.Selected;
        if (!isChosen)
            hand.DeselectCurrent(itemToDeselect: card, instantlyToNormalState: true);
        card.ResetAll(!isChosen);
        hand.InvokeUIAction(hand.ResetGhostEvent, new UIEventArgsWithObj(hand, card.Code));
    }

    public void LockCamera()
    {
        if (!VorrakCamera.isInstantinated || !ArenaTouchControl.isInstantinated)
            return;
        var touches = ArenaTouchControl.get.touches;
        if (touches.Count != previousTouches)
        {
            previousTouches = touches.Count;
            if (touches.Count == 0)
                EndTouch();
            foreach (var touch in touches)
                if (hand.PointIsInsideDeadZone(touch.Position))
                {
                    finger.Begin();
                    unlockAt = double.MaxValue;
                    hand.CardHeroMove.PointerEventsLocked = false;
                    break;
                }
        }
        if (Clock.RealNow < unlockAt)
            return;
        unlockAt = double.MaxValue;
        finger.End();
    }

    public void Stop()
    {
        pinch.Dispose();
        finger.Dispose();
    }

    // A finger that has got lost still lays its card down.
    void EndTouch()
    {
        unlockAt = Math.Min(unlockAt, Clock.RealNow + VorrakCameraLockedResetDelay);
        foreach (var card in hand.Cards)
            card.SimulateOnEndDragEvent();
    }

    void LetGoAll()
    {
        letGo.Clear();
        foreach (var card in hand.SelectedItems.ToArray())
        {
            letGo.Add(card.Code);
            LetGo(card);
        }
    }
}
