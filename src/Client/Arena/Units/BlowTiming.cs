using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets the blow of an attack be seen in the moment in which the rules deal its damage. The clip's wind-up is stretched to fit, but not
/// beyond twice its length: whoever has more time goes on with what he does, and begins later.
/// </summary>
struct BlowTiming
{
    const float SlowestWindUp = 2;

    static readonly int blowAfter = Animator.Id("BlowAfter");

    float wait;

    public readonly bool IsWaiting => wait > 0;

    /// <param name="seconds">Until the damage is due.</param>
    /// <param name="natural">How long the clip itself takes to get there.</param>
    /// <param name="speed">At which the animation will play.</param>
    public void Begin(Animator? animator, float seconds, float natural, float speed)
    {
        var windUp = Math.Min(seconds, natural * SlowestWindUp);
        wait = natural > 0 ? seconds - windUp : 0;
        animator?.Set(blowAfter, Math.Max(windUp * speed, 0.001f));
    }

    /// <summary>True once, when it is time to begin.</summary>
    public bool Advance(float seconds)
    {
        if (wait <= 0)
            return false;
        wait -= seconds;
        return wait <= 0;
    }

    public void Cancel() => wait = 0;
}
