using System.Numerics;
using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>A corner of a model. It moves with one bone and carries its colour with the baked shade.</summary>
[StructLayout(LayoutKind.Sequential)]
[Given]
struct ModelVertex
{
    public Vector3 Position;
    public sbyte NormalX, NormalY, NormalZ;
    public byte Bone;
    public byte R, G, B;

    /// <summary>0 is matte, up to half is gloss, 255 is lit from inside.</summary>
    public byte Shine;
}
