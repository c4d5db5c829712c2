using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows a chosen card under the mouse before any button is down, so that a click is as well aimed as a drop. The card stays in the hand
/// meanwhile, as it does under a gamepad's marker. A ghost that nobody can pay for would look as if it were on its way.
/// </summary>
sealed class CardHover(MainVorrakTool tool, CardPlay play, HeroControls hero)
{
    /// <summary>In heights of the screen: nearer than this the mouse rests.</summary>
    const float Resting = 0.03f;

    Job? job;
    bool hasMouse;

    // The card whose preview this has asked for.
    int shownCode;

    // Where a card was refused, until the mouse goes on from there
    Vector2? refusedAt;

    public void Begin(UIFormDeployVorrak hand)
    {
        Stop();
        job = Job.make(Steps(hand));
    }

    /// <summary>The card under the mouse did not go out. Nothing stays behind that could be taken for it.</summary>
    public void Refuse() => refusedAt = Input.Mouse;

    public void Stop() => JobHelper.kill_job(job);

    // Routines run after the pointer has reached the cards, and before anything is drawn.
    IEnumerator<Wait?> Steps(UIFormDeployVorrak hand)
    {
        try
        {
            while (hand.Alive() && !tool.IsOver)
            {
                NoticeMouse();
                Follow(hand);
                yield return null;
            }
        }
        finally
        {
            Forget();
        }
    }

    // A finger that has gone lies over nothing, and a gamepad has a marker of its own.
    void NoticeMouse()
    {
        for (var i = 0; i < Input.Events.Count; i++)
            hasMouse = Input.Events[i].Kind switch
            {
                InputKind.MouseMove or InputKind.MouseDown => true,
                InputKind.TouchBegan => false,
                _ => hasMouse,
            };
    }

    void Follow(UIFormDeployVorrak hand)
    {
        var card = hand.SelectedItems is [{ CurrentVisualState: UIArenaDeployWidget.VisualState.Selected } chosen] ? chosen : null;
        if (card?.Code != shownCode)
            Forget();
        // A marker takes the preview over, unless the key that has called it means another card.
        if (Navigation.NavigationIsOn())
        {
            shownCode = 0;
            return;
        }
        // While a button is down the card itself tells where it is.
        if (card == null || card.IsDragging || Input.Held(MouseButton.Left) || Input.Touches.Count > 0)
            return;
        var hit = VorrakCamera.get.GetRayAndHit(Input.Mouse);
        if (refusedAt is { } place && Vector2.Distance(place, Input.Mouse) > Resting * Window.Height)
            refusedAt = null;
        if (!hasMouse || refusedAt != null || UIArenaDeployWidget.IgnorePoinerEventsAllWidgets || tool.HitIsLockedByGui(hit.Hit)
            || !play.CanPayFor(card.Code))
        {
            Forget();
            return;
        }
        shownCode = card.Code;
        tool.GhostPreviewUpdate(hit with { Hit = hero.Correct(hit.Hit, card, out _) }, card.Code, Joystick: true);
    }

    void Forget()
    {
        if (shownCode != 0)
            tool.ReleaseGhost(shownCode);
        shownCode = 0;
    }
}
