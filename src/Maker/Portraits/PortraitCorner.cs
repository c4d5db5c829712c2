using System.Numerics;

namespace Vantorel;

/// <summary>A corner of a posed figure, with its colour and how it shines.</summary>
readonly record struct PortraitCorner(Vector3 Position, Vector3 Normal, Vector3 Color, float Shine)
{
    public static PortraitCorner Mix(in PortraitCorner a, in PortraitCorner b, in PortraitCorner c, float u, float v)
    {
        var w = 1 - u - v;
        return new PortraitCorner(a.Position * u + b.Position * v + c.Position * w, Vector3.Normalize(a.Normal * u + b.Normal * v + c.Normal * w),
            a.Color * u + b.Color * v + c.Color * w, a.Shine * u + b.Shine * v + c.Shine * w);
    }
}
