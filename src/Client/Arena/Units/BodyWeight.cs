using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gives a moving body its weight: it leans into turns, and rises and sinks where its actor jumps.</summary>
struct BodyWeight
{
    /// <summary>Degrees of leaning for each degree that it turns in a second.</summary>
    const float LeanForTurn = 0.07f;
    const float MostLean = 14, MostLeanInFlight = 26;

    /// <summary>How fast it follows, in parts a second.</summary>
    const float LeanSpeed = 9, JumpSpeed = 11;

    float lean, lift;

    public void Begin(SceneObject body) => Show(body, lean = 0, lift = 0);

    /// <param name="turned">Degrees to the right since the last frame.</param>
    /// <param name="height">At which it should be, in metres over its place.</param>
    public void Update(SceneObject body, float turned, float height, bool flies)
    {
        var most = flies ? MostLeanInFlight : MostLean;
        var wanted = Clock.Delta > 0 ? Math.Clamp(turned / Clock.Delta * LeanForTurn, -most, most) : lean;
        var (newLean, newLift) = (Follow(lean, wanted, LeanSpeed), Follow(lift, height, JumpSpeed));
        if (newLean != lean || newLift != lift)
            Show(body, lean = newLean, lift = newLift);
    }

    static void Show(SceneObject body, float lean, float lift)
    {
        body.LocalRotation = Turn.FromEuler(0, 0, -lean);
        body.LocalPosition = new Vector3(0, lift, 0);
    }

    static float Follow(float value, float wanted, float speed)
    {
        const float Still = 0.001f;
        return MathF.Abs(wanted - value) < Still ? wanted : float.Lerp(wanted, value, MathF.Exp(-speed * Clock.Delta));
    }
}
