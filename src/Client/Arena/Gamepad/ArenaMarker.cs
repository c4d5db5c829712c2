using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The marker over a battle. It tells what lies under it, and which card the player wants; what becomes of that is the battle's affair.</summary>
sealed class ArenaMarker
{
    // A card that has just been chosen shows at once, although the marker rests.
    const double ChangeShows = 0.3;

    // The cross lies as the cards do: the first one at the left.
    static readonly PadButton[] slots = [PadButton.Left, PadButton.Up, PadButton.Right, PadButton.Down];

    Vector2 last;
    double showUntil;

    /// <summary>There is a battle that takes cards, and nothing in front of it.</summary>
    public static bool IsThere =>
        Navigation.JoystickDeployButtonEvent.IsHeard && VorrakCamera.isInstantinated && VorrakCamera.get.CameraMode == VorrakCamera.Mode.battle
        && Front.IsScene;

    /// <param name="at">In pixels.</param>
    /// <param name="control">What of the interface lies there.</param>
    /// <param name="begins">The key that is pressed has called the marker, and only shows where it is.</param>
    public void Step(Vector2 at, UINavigation? control, bool begins)
    {
        var hit = VorrakCamera.get.GetRayAndHit(at);
        if (Choose())
            showUntil = Clock.RealNow + ChangeShows;
        Navigation.OnMarkerUpdate.Tell(hit);
        if (at != last || Clock.RealNow < showUntil)
            Navigation.OnMarkerMoved.Tell(hit);
        last = at;
        if (Input.Pressed(PadButton.West) || (Input.Pressed(PadButton.South) || KeyMark.IsEnterPressed && (!begins || KeyMark.NeedsNoAim)) && control == null)
        {
            showUntil = Clock.RealNow + ChangeShows;
            Navigation.JoystickDeployButtonEvent.Tell(hit.Hit);
        }
    }

    public void Leave()
    {
        if (last != default)
            Navigation.OnMarkerLeft.Tell();
        last = default;
    }

    /// <summary>True when the player picks something.</summary>
    public static bool Choose()
    {
        var slot = Array.FindIndex(slots, Input.Pressed);
        var card = slot >= 0 ? slot : KeyMark.Card;
        if (card != null)
            Navigation.JoystickSelectCardEvent.Tell((card.Value, false));
        if (Input.Pressed(PadButton.North) || KeyMark.IsCaptainPressed)
            Navigation.JoystickSelectCardEvent.Tell((0, true));
        var step = Input.Pressed(PadButton.LeftShoulder) ? -1 : Input.Pressed(PadButton.RightShoulder) ? 1 : KeyMark.ReadTab();
        if (step != null)
            (step < 0 ? Navigation.JoystickSelectPrevious : Navigation.JoystickSelectNext).Tell();
        return card != null || step != null;
    }
}
