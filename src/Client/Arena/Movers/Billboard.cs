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
        switch (Facing)
        {
            case Facing.Camera:
                Object.Rotation = Turn.Look(camera.Position - Object.Position);
                break;
            case Facing.Upright:
                TransformHelper.RotateVerticalBillboard(Object, camera);
                break;
            case Facing.AboutZ:
                TransformHelper.RotateLaserGroupBillboard(Object, camera);
                break;
            case Facing.LikeCamera:
                Object.Rotation = camera.Rotation;
                break;
        }
        Object.LocalRotation *= Turn.FromEuler(rotate);
    }
}
