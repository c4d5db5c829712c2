using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>A corner as a model's file holds it: without a colour yet, since that depends on side and tier.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
record struct ModelPoint
{
    public float X, Y, Z;
    public sbyte NormalX, NormalY, NormalZ;
    public byte Bone;

    /// <summary>The numbers of its two colours, and how far it is from the lower to the upper one.</summary>
    public byte Upper, Lower, Height;

    /// <summary>255 in the open, less where the baked shade falls.</summary>
    public byte Light;
}
