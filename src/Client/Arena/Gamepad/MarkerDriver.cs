using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel;

/// <summary>
/// Turns what the player does with a gamepad into steps, presses and aim. The left stick moves the marker, the cross steps from control to control,
/// the lower button presses, the right one goes back. The keyboard's arrows, Tab and Enter do the same, and over an arena the arrows move the marker.
/// </summary>
sealed class MarkerDriver(Navigation navigation)
{
    const double EquipEvery = 0.1;

    /// <summary>How fast the marker comes to rest in the middle of what it stands on.</summary>
    const float Settling = 14;

    const int SliderSteps = 20;

    readonly HeldDirection cross = new();
    readonly ArenaMarker arena = new();
    readonly AimRim rim = new();
    readonly ListSteps lists = new();
    readonly FocusKeeper focus = new();
    readonly KeyMark keys = new();
    readonly PressRun presses = new();
    double equipAt;

    // What Enter presses where nothing is marked; and whether a press has begun here, rather than in a text or on an earlier screen.
    UINavigation? main;
    bool isPressing;

    // Where the player aimed last, if he does; each battle begins in the middle of the field.
    Vector2 aimedAt;
    bool wasAiming;

    public UINavigation? Target { get; private set; }

    Vector2 Place
    {
        get
        {
            var seen = Camera.ToScreen(navigation.Marker.Object.Position);
            return new(seen.X, seen.Y);
        }
    }

    static Vector2 Middle => new Vector2(Window.Width, Window.Height) / 2;

    Camera Camera => navigation.NavigationCanvas.Camera!;

    public void Step()
    {
        var begins = keys.Follow();
        if ((Input.PadInUse || keys.Leads) != navigation.Active)
            Switch(!navigation.Active);
        if (!navigation.Active)
        {
            if (ArenaMarker.IsThere)
                ArenaMarker.Choose();
            PressMain();
            return;
        }
        Equip();
        // Without a form in front, the arena is what the player aims at.
        var aims = ArenaMarker.IsThere;
        if (!aims)
            arena.Leave();
        else if (!wasAiming)
            navigation.Marker.AnchoredPosition = aimedAt;
        wasAiming = aims;
        Move(aims);
        aimedAt = aims ? navigation.Marker.AnchoredPosition : !Navigation.JoystickDeployButtonEvent.IsHeard ? default : aimedAt;
        if (aims)
        {
            cross.Forget();
            arena.Step(Place, Target, begins);
        }
        // The key that calls the marker only shows where it is.
        else if (cross.Read() is { } direction && !begins)
            StepTo(direction);
        // Out of a text it leads on at once, since there the player knows where he is.
        else if (KeyMark.ReadTab() is { } step && (!begins || InputProxy.AnyInputIsActive))
            Tab(step);
        else if (lists.IsDue(out var again))
            StepTo(again);
        Press();
        lists.Scroll(Place, Input.Stick(PadStick.Right).Y);
        if (Input.Stick(PadStick.Right).X is not 0 and var lean)
            Navigation.GamePadRightStickXIsPressedEvent.Tell((lean, Target?.Object));
        // Over the interface the frame tells it all.
        navigation.MarkerCanvasGroup.Alpha = aims || Input.Stick(PadStick.Left) != Vector2.Zero ? 1 : 0;
        navigation.Frame.StandAround(Target, navigation.ScreenRect, Camera);
    }

    void Switch(bool on)
    {
        navigation.Active = on;
        MouseCursor.Hidden = on;
        if (on)
        {
            // The press that takes a gamepad up counts, too: it means what Enter does.
            if (Input.Pressed(PadButton.South) && !ArenaMarker.IsThere && FindMain() is { } meant)
                GoTo(meant);
            return;
        }
        StandOn(null);
        arena.Leave();
        navigation.MarkerCanvasGroup.Alpha = 0;
        navigation.Frame.Hide();
        UICursorBehaviour.Show(UICursorBehaviour.NORMAL_CURSOR_NAME);
    }

    void Equip()
    {
        if (Clock.RealNow < equipAt)
            return;
        equipAt = Clock.RealNow + EquipEvery;
        UINavigation.InjectNavigation();
    }

    void Move(bool aims)
    {
        var lean = Input.Stick(PadStick.Left);
        if (aims && keys.Leads)
            lean += keys.ReadLean();
        // A stick that hardly leans aims finely.
        var way = lean * lean.Length() * navigation.MarkerSpeed * Clock.UnscaledDelta * 60;
        var marker = navigation.Marker;
        if (aims || way != Vector2.Zero)
        {
            var from = Place;
            marker.AnchoredPosition += way;
            if (aims && rim.Stop(from, Place) is { } edge && navigation.ScreenRect.ScreenToLocal(edge, Camera, out var held))
                marker.AnchoredPosition = held;
            GoTo(aims ? UnderMarker() : UINavigation.Find(marker, Camera, way, navigation.ScreenRect));
        }
        else
            StandOn(UINavigation.SelectedItem = focus.Keep(Target, Place));
        // At rest it stays on its control, which may move itself.
        if (!aims && way == Vector2.Zero && Target != null && navigation.ScreenRect.ScreenToLocal(Target.Middle, Camera, out var middle))
            marker.AnchoredPosition = Vector2.Lerp(marker.AnchoredPosition, middle, Math.Min(1, Settling * Clock.UnscaledDelta));
        // All of it stays in sight, and over what lies at the edge.
        var reach = (navigation.ScreenRect.Size - marker.Size) / 2;
        marker.AnchoredPosition = Vector2.Clamp(marker.AnchoredPosition, -reach, reach);
    }

    // On the field a button beside the marker is not meant.
    UINavigation? UnderMarker() =>
        UINavigation.SelectedItem = UINavigation.Find(navigation.Marker, Camera, Vector2.Zero, navigation.ScreenRect) is { } found
            && found.rectTransform.Contains(Place, UINavigation.GetCamera(found)) ? found : null;

    void StepTo(Vector2 direction)
    {
        if (direction.X != 0 && Target?.Object.Get<Slider>() is { } slider)
        {
            var part = (slider.Max - slider.Min) / SliderSteps;
            slider.Value += direction.X * (slider.Whole ? Math.Max(1, part) : part);
            return;
        }
        var next = NavigationSteps.Next(Target, Target?.Middle ?? Place, direction);
        if (lists.ScrollsInstead(Target, next, direction))
            return;
        if (next == null)
            ListSteps.TurnMap(direction.Y);
        JumpTo(next);
    }

    // As in any form, a text that is reached so can be written at once.
    void Tab(int step)
    {
        var next = MainControl.Beside(Target ?? MainControl.Written, step);
        JumpTo(next);
        if (next?.Object.Get<UINavigationInput>()?.input_proxy is { } text)
            text.StartInput(text.Message);
    }

    void JumpTo(UINavigation? next)
    {
        if (next == null)
            return;
        navigation.ScreenRect.ScreenToLocal(next.Middle, Camera, out var middle);
        navigation.Marker.AnchoredPosition = middle;
        GoTo(UINavigation.SelectedItem = next);
    }

    void Press()
    {
        if (Input.Pressed(PadButton.East))
        {
            Input.Feed(InputEvent.Press(Key.Escape));
            Input.Feed(InputEvent.Release(Key.Escape));
        }
        var isOpen = Target.Alive() && !Target.Cull();
        if (Input.Pressed(PadButton.South) || KeyMark.IsEnterPressed)
        {
            isPressing = Counts(isOpen ? Target!.Object : null, Place);
            if (isPressing && isOpen)
                Target!.Press();
        }
        if (!isPressing || !Input.Released(PadButton.South) && !KeyMark.IsEnterReleased)
            return;
        isPressing = false;
        Target.OrNull()?.Release();
        if (isOpen)
            Target!.OnNavigationSubmit();
        else
            PressAnywhere(Place);
    }

    void PressMain()
    {
        if (KeyMark.IsEnterPressed && !ArenaMarker.IsThere)
        {
            main = FindMain();
            isPressing = Counts(main?.Object, Middle);
            if (isPressing)
                main?.Press();
        }
        if (!isPressing || !KeyMark.IsEnterReleased)
            return;
        isPressing = false;
        if (main == null && MainControl.IsMissing)
            PressAnywhere(Middle);
        main.OrNull()?.Release();
        main.OrNull()?.OnNavigationSubmit();
        main = null;
    }

    UINavigation? FindMain()
    {
        Equip();
        // She has just asked for something else, and whoever nods means no battle.
        return Scene.First<UIDialogsWidget>()?.Asks == true ? null : MainControl.Find();
    }

    // Whoever has pressed his way through a screen presses nothing behind it, with keys no more than with the mouse.
    bool Counts(SceneObject? control, Vector2 anywhere) =>
        (control ?? (Pointer.Under(anywhere)?.GetAbove<IPointerClick>() as Component)?.Object) is not { } hit || presses.Takes(hit);

    // Bubbles, and films that wait for a touch, take it anywhere.
    static void PressAnywhere(Vector2 at)
    {
        if (Pointer.Under(at) is not { } top)
            return;
        if (top.Get<UITrigger>() is { Works: true } anywhere)
            anywhere.OnPointerClick(null);
        else
            top.GetAbove<UIUniversalPopupWidget>()?.OnClickOutwards();
    }

    /// <summary>The player has chosen it, and leaves what he wrote in.</summary>
    void GoTo(UINavigation? target)
    {
        if (target != Target)
            InputProxy.StopAnyInput();
        focus.Forget();
        presses.End();
        StandOn(target);
    }

    void StandOn(UINavigation? target)
    {
        if (target == Target)
            return;
        Target.OrNull()?.Leave();
        Target = target;
        target?.Enter();
    }
}
