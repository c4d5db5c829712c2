using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What the mouse or a finger does. One and the same from the press to the release. Points are device pixels from the bottom left.</summary>
public sealed class PointerEvent
{
    /// <summary>The number of the finger; <see cref="Pointer.MouseId"/> for the mouse.</summary>
    public int Id { get; set; }

    public Vector2 Position { get; set; }

    /// <summary>The movement since the last step.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>The camera through which the press was aimed.</summary>
    public Camera? PressCamera { get; set; }

    /// <summary>In steps of the wheel; up and right are positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>What lay under the pointer when this was sent.</summary>
    public SceneObject? Over { get; set; }
}
