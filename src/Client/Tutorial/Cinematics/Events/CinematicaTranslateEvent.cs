using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Moves something evenly from one place to another, at the game's pace. Its last step may end a little before the goal.</summary>
public sealed class CinematicaTranslateEvent : CinematicaEventBase
{
    public SceneObject Actor = null!;

    // Where it is under its parent
    public Vector3 from, to;

    /// <summary>In seconds.</summary>
    public float duration = 1;

    public override void DoEvent() => Routines.Start(Steps(), this);

    public override string ToString() => "Translate event";

    IEnumerator<Wait?> Steps()
    {
        for (var passed = 0f; passed < duration; passed += Clock.Delta)
        {
            Actor.LocalPosition = Vector3.Lerp(from, to, passed / duration);
            yield return null;
        }
    }
}
