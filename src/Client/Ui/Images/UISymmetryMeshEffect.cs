using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Mirrors what a graphic draws about its pivot: half a picture makes a whole frame.</summary>
public sealed class UISymmetryMeshEffect : QuadsEffect
{
    public bool HorizontalFlip = true;
    public bool VerticalFlip = true;

    protected override void Change(Quads quads)
    {
        if (HorizontalFlip)
            Mirror(quads, new Vector3(-1, 1, 1));
        if (VerticalFlip)
            Mirror(quads, new Vector3(1, -1, 1));
    }

    static void Mirror(Quads quads, Vector3 scale)
    {
        var count = quads.Count;
        var copy = quads.Take(count);
        quads.Vertices[..copy.Length].CopyTo(copy);
        // Turned round, they face the player again.
        copy.Reverse();
        foreach (ref var corner in copy)
            corner.Position *= scale;
    }
}
