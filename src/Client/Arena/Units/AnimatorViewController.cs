using Vantorel.Engine;

namespace Vorrak;

/// <summary>The one way in which the game starts animations on what stands in a scene.</summary>
public sealed class AnimatorViewController : Component
{
    public void SetState(StateType in_state, bool in_instantly) { }
    public void SetSpecialState(int in_index, bool in_instantly) { }
    public void SetSpeed(float in_speed) { }
    public string GetCurrentAnimationName() => "";
}
