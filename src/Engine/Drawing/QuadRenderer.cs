namespace Vantorel.Engine;

/// <summary>Draws pictures that are made anew for each camera: particles, trails, lines. Neighbours of one material become one draw call.</summary>
public abstract class QuadRenderer : Renderer
{
    /// <summary>Writes its quads in world space. Where it leans, the view's leaning axes face the camera.</summary>
    protected abstract void Build(Quads quads, in View view);

    internal override void Collect(DrawList list, Material material) => list.Add(this, material);

    internal void BuildInto(Quads quads, in View view) => Build(quads, view);
}
