using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A ray or a bolt from a muzzle to what it hits, there for a blink.</summary>
public sealed class ShotRay : Component
{
    readonly PropertyBlock fading = new();
    Vector3[] points = [];
    float age;

    /// <summary>What it is made of, one over the other. Their points lie in the world.</summary>
    public Line[] Lines = [];

    /// <summary>How long it is seen, in seconds.</summary>
    public float Time = 0.15f;

    /// <summary>Of how many pieces it is, and how far their ends lie aside, in metres.</summary>
    public int Pieces = 1;
    public float Jitter;

    /// <param name="code">Of its template. The other side gets the one that ends in "_r", if there is one.</param>
    public static void Play(string code, Vector3 from, Vector3 to, bool isEnemy)
    {
        if (isEnemy)
            code = ArenaObjectsPool.EnemyCode(code);
        if (ArenaObjectsPool.get.request_object(code, to, Quaternion.Identity, activate: true) is not { } shown
            || shown.Get<ShotRay>() is not { } ray)
            return;
        ray.Stretch(from, to);
        ArenaAutoDisableObject.LinkAndSetup(shown, ray.Time);
    }

    protected override void OnFrame()
    {
        age += Clock.Delta;
        Fade();
    }

    void Stretch(Vector3 from, Vector3 to)
    {
        age = 0;
        if (points.Length != Pieces + 1)
            points = new Vector3[Pieces + 1];
        for (var i = 0; i <= Pieces; i++)
            points[i] = Vector3.Lerp(from, to, (float)i / Pieces) + (i is 0 || i == Pieces ? Vector3.Zero : new Vector3(Aside(), Aside(), Aside()));
        foreach (var line in Lines)
            line.SetPoints(points);
        Fade();
    }

    float Aside() => Chance.Range(-Jitter, Jitter);

    void Fade()
    {
        fading.Set(ShaderPropertyIDHolder.Color, new Vector4(1, 1, 1, Math.Max(0, 1 - age / Time)));
        foreach (var line in Lines)
            line.SetBlock(fading);
    }
}
