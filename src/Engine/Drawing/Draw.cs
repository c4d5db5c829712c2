using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Draws at once, past cameras and renderers. For use inside <see cref="IRendered.OnRendered"/>.</summary>
public static class Draw
{
    /// <summary>A mesh whose corners already lie in the picture's space, from -1 to 1.</summary>
    public static void Now(Mesh mesh, Material material) => Now(mesh, material, Matrix4x4.Identity);

    public static void Now(Mesh mesh, Material material, in Matrix4x4 toClip)
    {
        if (material.Use() is not { } program)
            return;
        program.SetToClip(toClip);
        mesh.Draw();
    }
}
