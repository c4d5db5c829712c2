using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>How something turns towards whoever looks.</summary>
public enum Facing
{
    /// <summary>Its front looks at the camera.</summary>
    Camera,
    /// <summary>The same, but it stays upright.</summary>
    Upright,
    /// <summary>It turns about its own z alone, its x towards the camera.</summary>
    AboutZ,
    /// <summary>It stands as the camera does, so that its picture is never slanted.</summary>
    LikeCamera,
}

/// <summary>Keeps its object turned to the camera of the scene.</summary>
public sealed class Billboard : Component
{
    public Facing Facing;

    /// <summary>Degrees about its own axes that it is turned further.</summary>
    public Vector3 rotate;

    protected override void OnLateFrame()
    {
        if (!VorrakCamera.isInstantinated)
            return;
        var camera = VorrakCamera.get.GetActiveCamera().Object;
        var way = camera.Position - Object.Position;
        switch (Facing)
        {
            case Facing.Camera:
                Object.Rotation = Turn.Look(way) * Turn.FromEuler(rotate);
                break;
            case Facing.Upright:
                Object.Rotation = Turn.Look(way with { Y = 0 }) * Turn.FromEuler(rotate);
                break;
            case Facing.AboutZ:
                var local = Object.Parent?.DirectionToLocal(way) ?? way;
                Object.LocalRotation = Turn.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(local.Y, local.X))) * Turn.FromEuler(rotate);
                break;
            case Facing.LikeCamera:
                Object.Rotation = camera.Rotation * Turn.FromEuler(rotate);
                break;
        }
    }
}
