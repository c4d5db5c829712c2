using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Shows a mesh where its object is.</summary>
public class MeshRenderer : Renderer
{
    public virtual Mesh? Mesh { get; set; }

    /// <summary>Metres that it is drawn nearer to the camera than it is, so that what stands below it does not swallow it.</summary>
    public float Nearer { get; set; }

    public override Box Bounds => Mesh?.Bounds.Transform(Object.WorldMatrix) ?? Box.Empty;

    internal override void Collect(DrawList list, Material material)
    {
        if (Mesh is { } mesh)
            list.Add(this, mesh, material);
    }

    /// <summary>Where a bone of the mesh has moved to: from the mesh's space to the world.</summary>
    internal virtual Matrix4x4 BoneToWorld(int bone) => Object.WorldMatrix;
}
