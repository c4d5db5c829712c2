using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Whether the player moves through the game with a gamepad. It exists only where that is possible at all.</summary>
public sealed class Navigation : MonoSingleton<Navigation>
{
    // What lies under the marker of the gamepad: each time that it has moved, and in each frame
    public static Action<VorrakCamera.RayAndHitData>? OnMarkerMoved;
    public static Action<VorrakCamera.RayAndHitData>? OnMarkerUpdate;

    /// <summary>The place of a card in the hand, or that the Captain's button is meant instead.</summary>
    public static Action<int, bool>? JoystickSelectCardEvent;
    public static Action? JoystickSelectPrevious;
    public static Action? JoystickSelectNext;

    /// <summary>The point of the arena where the card should go.</summary>
    public static Action<Vector3>? JoystickDeployButtonEvent;

    /// <summary>How far the right stick leans, and what is selected.</summary>
    public static Action<float, SceneObject?>? GamePadRightStickXIsPressedEvent;

    public bool Active { get => GamepadFocus.get.Active; set => GamepadFocus.get.Active = value; }
    public bool Locked { get => GamepadFocus.get.Locked; set => GamepadFocus.get.Locked = value; }

    public static bool NavigationIsOn() => isInstantinated && get.Active;
}
