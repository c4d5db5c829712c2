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

    public bool OrtographicCamera;

    /// <summary>Half the height of a parallel picture, in metres.</summary>
    public float OrtographicCameraSize = 1;

    public void SetDefault() => (cameraPosition, cameraRotation) = (new(0, 5, -10), new(20, 0, 0));
}
