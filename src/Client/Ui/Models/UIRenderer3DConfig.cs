using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Says on a model's template how the model is framed when the interface shows it.</summary>
public sealed class UIRenderer3DConfig : Component
{
    public bool rotate = true;

    /// <summary>The player can't turn it, even where models can be turned.</summary>
    public bool disableRotationByDrag;

    public Vector3 positionOffset;
    public Vector3 cameraPosition;

    /// <summary>In degrees.</summary>
    public Vector3 cameraRotation;

    /// <summary>How far away the camera stands, and from where it would see the whole width of the model in a square picture.</summary>
    public float distance, distanceForWidth;

    /// <summary>It stands on a soft shadow.</summary>
    public bool hasUnitShadow;
    public float shadowScale = 1.5f;

    public bool OrtographicCamera;

    /// <summary>Half the height of a parallel picture, in metres.</summary>
    public float OrtographicCameraSize = 1;

    /// <summary>How far the camera steps back, so that a picture that is narrower than tall cuts nothing off.</summary>
    /// <param name="shape">The picture's width in heights.</param>
    public float StepBack(float shape) => Math.Max(0, distanceForWidth / shape - distance);

    public void SetDefault() => (cameraPosition, cameraRotation) = (new(0, 5, -10), new(20, 0, 0));

    /// <summary>Lets one model be framed as another one is.</summary>
    public static void CopyValues(UIRenderer3DConfig? from, UIRenderer3DConfig? to)
    {
        if (from == null || to == null)
            return;
        (to.rotate, to.disableRotationByDrag, to.positionOffset) = (from.rotate, from.disableRotationByDrag, from.positionOffset);
        (to.cameraPosition, to.cameraRotation) = (from.cameraPosition, from.cameraRotation);
        (to.distanceForWidth, to.distance) = (from.distanceForWidth, from.distance);
        (to.hasUnitShadow, to.shadowScale) = (from.hasUnitShadow, from.shadowScale);
        (to.OrtographicCamera, to.OrtographicCameraSize) = (from.OrtographicCamera, from.OrtographicCameraSize);
    }
}
