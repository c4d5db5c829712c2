using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A corner while a model is being made.</summary>
/// <param name="Height">Between the shape's lower colour, 0, and its upper one, 1.</param>
record struct ModelCorner(Vector3 Position, Vector3 Normal, float Height)
{
    /// <summary>1 in the open, less where the baked shade falls.</summary>
    public float Light = 1;
}

/// <summary>A triangle while a model is being made, with the numbers of its bone and of its two colours.</summary>
record struct ModelTriangle(ModelCorner A, ModelCorner B, ModelCorner C, byte Bone, byte Upper, byte Lower)
{
    public readonly Vector3 Center => (A.Position + B.Position + C.Position) / 3;

    public ModelCorner this[int corner]
    {
        readonly get => corner switch { 0 => A, 1 => B, _ => C };
        set
        {
            switch (corner)
            {
                case 0: A = value; break;
                case 1: B = value; break;
                default: C = value; break;
            }
        }
    }
}
