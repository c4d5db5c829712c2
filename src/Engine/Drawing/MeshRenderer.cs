using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Shows a mesh where its object is.</summary>
public class MeshRenderer : Renderer
{
    public virtual Mesh? Mesh { get; set; }

    /// <summary>Metres that it is drawn nearer to the camera than it is, so that what stands below it does not swallow it.</summary>
    public float Nearer { get; set; }

    /// <summary>How much of its shadow falls, from 0 to 1: somebody may be half there.</summary>
    public float Shadow { get; set; } = 1;

    public override Box Bounds => Mesh?.Bounds.Transform(Object.WorldMatrix) ?? Box.Empty;

    /// <summary>It is cast as if from so many metres lower, so that a flyer's shadow stays near him.</summary>
    internal virtual float ShadowDrop => 0;

    /// <summary>How much light it keeps away from what a camera sees. Scenery has its shade painted.</summary>
    internal float ShadowFor(Camera camera) =>
        !Hidden && Shadow > 0 && (camera.LayerMask & 1 << Object.Layer) != 0 && Shared is { WorkingQueue: DrawQueue.Solid } material
            && Mesh is { IsModel: true } ? Shadow * DrawList.Opacity(this, material) : 0;

    internal override void Collect(DrawList list, Material material)
    {
        if (Mesh is { } mesh)
            list.Add(this, mesh, material);
    }

    /// <summary>Where a bone of the mesh has moved to: from the mesh's space to the world.</summary>
    internal virtual Matrix4x4 BoneToWorld(int bone) => Object.WorldMatrix;
}
