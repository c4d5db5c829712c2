using Vantorel.Engine;

namespace Vorrak;

/// <summary>The effect of a buff on somebody. It looks the stronger the more often the buff is applied.</summary>
public class ArenaIncreasingPowerEffectViewControllerBase : Component
{
    public AnimatorViewController? AnimatorController;

    /// <summary>How long it takes to fade away, in seconds.</summary>
    public float DisableEffectTimelenght;

    public virtual void Init(ArenaViewControllerBase in_targetViewController) { }

    /// <param name="in_index">How often the buff is applied; 0 when it ends.</param>
    public virtual void SetEffectPowerIndex(int in_index)
    {
        if (AnimatorController is { Desc.SpecialStateBind.Count: > 0 and var count })
            AnimatorController.SetSpecialState(Math.Clamp(in_index, 0, count - 1), in_instantly: false);
    }
}
