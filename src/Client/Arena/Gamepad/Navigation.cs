using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The marker with which a gamepad plays: over the interface it stands on one control after the other, over the arena it aims. It exists only where
/// gamepads are used at all, and is seen while one is in the player's hands.
/// </summary>
public sealed class Navigation : MonoSingleton<Navigation>
{
    readonly MarkerDriver driver;

    public Navigation() => driver = new(this);

    // What lies under the marker: each time that it has moved, and in each frame
    public static News<VorrakCamera.RayAndHitData> OnMarkerMoved { get; private set; } = new();
    public static News<VorrakCamera.RayAndHitData> OnMarkerUpdate { get; private set; } = new();

    /// <summary>Something else is in the player's hands, or lies in front of the arena.</summary>
    public static News OnMarkerLeft { get; private set; } = new();

    /// <summary>Where the marker has to stop on its way over the arena, from one point of it to another. Without an answer it goes on.</summary>
    public static Func<Vector3, Vector3, AimEdge?>? AimLimit { get; set; }

    /// <summary>Whether what the player has chosen needs no place: he may press it wherever the marker is, and even before he sees one.</summary>
    public static Func<bool>? NeedsNoAim { get; set; }

    /// <summary>The place of a card in the hand, or that the Captain's button is meant instead.</summary>
    public static News<(int Card, bool IsCaptain)> JoystickSelectCardEvent { get; private set; } = new();
    public static News JoystickSelectPrevious { get; private set; } = new();
    public static News JoystickSelectNext { get; private set; } = new();

    /// <summary>The point of the arena where the card should go.</summary>
    public static News<Vector3> JoystickDeployButtonEvent { get; private set; } = new();

    /// <summary>How far the right stick leans, and what is selected.</summary>
    public static News<(float Lean, SceneObject? Target)> GamePadRightStickXIsPressedEvent { get; private set; } = new();

    // Set by the template

    public Canvas NavigationCanvas = null!;

    /// <summary>Covers the whole screen.</summary>
    public UIRect ScreenRect = null!;
    public UIRect Marker = null!;
    public CanvasGroup MarkerCanvasGroup = null!;

    /// <summary>Lies around the control on which the marker stands.</summary>
    public MarkerFrame Frame = null!;

    /// <summary>In units of the layout, in a sixtieth of a second.</summary>
    public float MarkerSpeed = 10;

    /// <summary>In pixels.</summary>
    public float MarkerHeight => Marker.Size.Y * Window.Height / ScreenRect.Size.Y;

    /// <summary>What the marker stands on.</summary>
    public UINavigation? Target => driver.Target;

    public bool Active { get => GamepadFocus.get.Active; set => GamepadFocus.get.Active = value; }
    public bool Locked { get => GamepadFocus.get.Locked; set => GamepadFocus.get.Locked = value; }

    public static bool NavigationIsOn() => isInstantinated && get.Active;

    protected override void OnCreated() => NavigationCanvas.Camera = TopCamera.get.topCamera;

    protected override void OnFrame() => driver.Step();

    // The program ends, and with it all who listen.
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (AimLimit, NeedsNoAim) = (null, null);
        (OnMarkerMoved, OnMarkerUpdate, OnMarkerLeft, GamePadRightStickXIsPressedEvent) = (new(), new(), new(), new());
        (JoystickSelectCardEvent, JoystickSelectPrevious, JoystickSelectNext, JoystickDeployButtonEvent) = (new(), new(), new(), new());
    }
}
