namespace Vantorel.Engine;

/// <summary>What code changes about an object that clips could change, too.</summary>
[Flags]
public enum PoseValues
{
    Place = 1 << (int)PartValue.AtX | 1 << (int)PartValue.AtY | 1 << (int)PartValue.AtZ,
    Turn = 1 << (int)PartValue.TurnX | 1 << (int)PartValue.TurnY | 1 << (int)PartValue.TurnZ,
    Scale = 1 << (int)PartValue.ScaleX | 1 << (int)PartValue.ScaleY | 1 << (int)PartValue.ScaleZ | 1 << (int)PartValue.Size | 1 << (int)PartValue.Stretch,
}

/// <summary>
/// Code poses what this field names. A clip that moves the same would undo it in every frame, so templates in which one does are refused:
/// name an object between the bones.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class PosedAttribute(PoseValues pose) : Attribute
{
    public PoseValues Pose => pose;
}
