using System.Numerics;
using Vantorel.Engine;

namespace Vorrak.Hangar;

/// <summary>Bars that cross in pairs and reach along +z as far as they are told, with a hand at their end.</summary>
public sealed class LazyTongs : Component
{
    /// <summary>Pairs of bars, from the foot on.</summary>
    public List<SceneObject> Bars = [];

    public SceneObject Hand = null!;

    /// <summary>From rivet to rivet, in metres.</summary>
    public float BarLength = 0.62f;

    /// <summary>Clips say how far they reach, in metres.</summary>
    public float Reach = 1;

    protected override void OnLateFrame()
    {
        var pairs = Bars.Count / 2;
        var step = Reach / pairs;
        var angle = float.RadiansToDegrees(MathF.Acos(Math.Clamp(step / BarLength, 0, 1)));
        for (var i = 0; i < Bars.Count; i++)
        {
            Bars[i].LocalPosition = new(Bars[i].LocalPosition.X, 0, (i / 2 + 0.5f) * step);
            Bars[i].LocalRotation = Turn.About(Vector3.UnitX, i % 2 == 0 ? angle : -angle);
        }
        Hand.LocalPosition = new(0, 0, Reach);
    }
}
