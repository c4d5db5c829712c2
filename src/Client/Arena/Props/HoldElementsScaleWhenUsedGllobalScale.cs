using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps parts of an actor as large as they were made, while small screens show the whole of him larger.</summary>
public sealed class HoldElementsScaleWhenUsedGllobalScale : Component
{
    Vector3[] made = [];

    public SceneObject[] ElementsScale = [];

    protected override void OnCreated() => made = Array.ConvertAll(ElementsScale, element => element.LocalScale);

    protected override void OnEnabled()
    {
        for (var i = 0; i < made.Length; i++)
            ElementsScale[i].LocalScale = made[i] * VorrakCamera.ActorInverseDpiSizeScale;
    }
}
