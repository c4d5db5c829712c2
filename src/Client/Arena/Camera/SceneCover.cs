using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switched on while a form hides the whole scene, it saves the time of drawing what nobody sees.</summary>
public sealed class SceneCover : Component
{
    protected override void OnEnabled() => Hide(1);

    protected override void OnDisabled() => Hide(0);

    static void Hide(float part)
    {
        if (VorrakCamera.isInstantinated)
            VorrakCamera.get.OrthoCamera.Hidden = VorrakCamera.get.TransitionCamera.Hidden = part;
    }
}
