using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Shows a texture, or a part of it.</summary>
public class RawImage : Graphic
{
    Texture? texture;
    Vector4 part = new(0, 0, 1, 1);

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>The part that is shown: left, bottom, width and height, from 0 to 1.</summary>
    public Vector4 Part { get => part; set => Set(ref part, value); }

    protected internal override Texture Picture => texture ?? Atlas.Texture;

    protected override void Build(Quads quads)
    {
        var from = texture == null ? Atlas.White : new Vector2(part.X, part.Y);
        var to = texture == null ? Atlas.White : from + new Vector2(part.Z, part.W);
        quads.AddBox(Rect.Corner, Rect.Corner + Rect.Size, from, to, VertexColor);
    }
}
