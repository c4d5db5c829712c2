using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A decoration whose whole look follows from how long it has been switched on. It remembers nothing else, so it costs the same in
/// its first frame as after an hour, and goes on while the game stands still.
/// </summary>
public abstract class MovingGraphic : Graphic
{
    protected MovingGraphic() => PointerTarget = false;

    /// <summary>In seconds.</summary>
    protected float Age { get; private set; }

    protected override void OnEnabled() => Age = 0;

    protected override void OnFrame()
    {
        Age += Clock.UnscaledDelta;
        MarkChanged();
    }

    /// <summary>Writes a sprite, which is painted once at its own size however it is turned and stretched.</summary>
    /// <param name="pivot">The point of it that lies at the place, from 0 to 1.</param>
    protected void Stamp(Quads quads, Sprite sprite, Vector2 pivot, in Matrix3x2 place, Rgba color)
    {
        var first = quads.Count * 4;
        quads.AddSprite(sprite, -sprite.Size * pivot, sprite.Size, Density, color);
        foreach (ref var corner in quads.Vertices[first..])
            corner.Position = new(Vector2.Transform(corner.Position.AsVector2(), place), 0);
    }
}
