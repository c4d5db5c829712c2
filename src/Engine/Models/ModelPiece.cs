namespace Vantorel.Engine;

/// <summary>A part of somebody's model as a thing of its own, for what breaks off and for what stays behind.</summary>
public sealed class ModelPiece : MeshRenderer
{
    public ModelPiece() => Leans = true;

    /// <summary>Looks like a bone with all that it carries at rest, and stands where that one is.</summary>
    public void Take(ModelRenderer from, SceneObject bone)
    {
        Mesh = from.PieceOf(bone);
        Object.SetPose(bone.Position, bone.Rotation);
        Object.LocalScale = bone.WorldScale;
    }
}
