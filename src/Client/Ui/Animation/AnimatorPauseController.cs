using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets an animator stand still while a form shows a still picture of the scene: nobody sees it move.</summary>
public sealed class AnimatorPauseController : Component
{
    float speed;
    bool paused;

    protected override void OnFrame()
    {
        if (paused == UIScreenshoter.ScreenshotCounter > 0 || Object.Get<Animator>() is not { } animator)
            return;
        paused = !paused;
        (speed, animator.Speed) = paused ? (animator.Speed, 0) : (speed, speed);
    }
}
