using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Draws a plain solid in the place of a graphic, in the graphic's colour.</summary>
public sealed class UIMeshToCanvasMeshEffect : QuadsEffect
{
    public Mesh? ReferenceMesh;
    public ScaleTypeEnum ScaleType;

    /// <summary>The solid keeps its shape when it fills the rectangle.</summary>
    public bool SaveAspectRatio;

    /// <summary>Of a solid that fills the rectangle, its depth alone.</summary>
    public float Scale = 1;

    public enum ScaleTypeEnum
    {
        ABSOLUTE = 0,
        USE_WIDGET_RECT = 1,
    }

    protected override void Change(Quads quads)
    {
        if (ReferenceMesh == null || Graphic == null)
            return;
        quads.Clear();
        quads.AddMesh(ReferenceMesh, ScaleFor(ReferenceMesh.Bounds, Graphic.Rect.Size / 2), Graphic.Color);
    }

    Vector3 ScaleFor(in Box bounds, Vector2 half)
    {
        if (ScaleType == ScaleTypeEnum.ABSOLUTE)
            return new Vector3(Scale);
        var radius = Vector3.Max(Vector3.Abs(bounds.Min), Vector3.Abs(bounds.Max));
        var scale = half / new Vector2(radius.X, radius.Y);
        if (SaveAspectRatio)
            scale = new Vector2(MathF.Min(scale.X, scale.Y));
        return new Vector3(scale, Scale * (scale.X + scale.Y) / 2);
    }
}
