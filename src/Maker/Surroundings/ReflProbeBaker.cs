using System.Numerics;

namespace Vantorel;

/// <summary>Draws what lies around a place, in six pictures.</summary>
sealed class ReflProbeBaker(SurroundingArena arena)
{
    /// <summary>A side of each picture. What gloss mirrors is softer than that.</summary>
    const int TextureSize = 32;

    const float Near = 0.2f, Far = 60;

    /// <summary>In the middle of the player's own half, as high as his crews' hats.</summary>
    static readonly Vector3 place = new(-8.5f, 1.6f, 0);

    static readonly RenderSide[] renderSides =
    [
        new("front", new(0, 0, 0)), new("back", new(0, 180, 0)), new("left", new(0, 90, 0)), new("right", new(0, -90, 0)),
        new("top", new(-90, 0, 0)), new("bottom", new(90, 0, 0)),
    ];

    /// <param name="Rotation">Of the camera, in degrees.</param>
    readonly record struct RenderSide(string Name, Vector3 Rotation);

    /// <summary>The colour that is seen in each direction, and how much of all there is to see it covers.</summary>
    public List<(Vector3 Way, Vector3 Color, float Share)> Bake()
    {
        var things = arena.Things().ToList();
        var seen = new List<(Vector3, Vector3, float)>(renderSides.Length * TextureSize * TextureSize);
        foreach (var side in renderSides)
        {
            var view = new View(place, Turn.FromEuler(side.Rotation), Camera.Perspective(90, 1, Near, Far), 0);
            var picture = new TriangleCanvas(TextureSize, TextureSize);
            for (var i = 0; i < things.Count; i++)
            {
                var (a, b, c) = (ToPicture(things[i].A), ToPicture(things[i].B), ToPicture(things[i].C));
                // Few are so near, and none of them is large.
                if (a.W > Near && b.W > Near && c.W > Near)
                    picture.Draw(i, a, b, c);
            }
            for (var y = 0; y < TextureSize; y++)
                for (var x = 0; x < TextureSize; x++)
                {
                    var at = new Vector2(x + 0.5f, TextureSize - y - 0.5f) / TextureSize * 2 - Vector2.One;
                    var way = view.Forward + view.Right * at.X + view.Up * at.Y;
                    var length = way.Length();
                    way /= length;
                    var thing = picture[x, y].Triangle;
                    // The corners of a cube are further away than its middles, and seen from aside.
                    seen.Add((way, thing < 0 ? arena.Background(place, way) : things[thing].Color, 1 / (length * length * length)));
                }

            Vector4 ToPicture(Vector3 corner) => Vector4.Transform(corner, view.ToClip);
        }
        return seen;
    }
}
