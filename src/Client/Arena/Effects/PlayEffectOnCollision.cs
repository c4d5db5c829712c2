using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>An effect and a sound where something that flies about first touches the ground, once in each of its lives.</summary>
public sealed class PlayEffectOnCollision : Component
{
    float age;
    bool done;

    /// <summary>The code of the effect; empty for none.</summary>
    public string EffectPrefabName = "";
    public float EffectTimelenght = 1;
    public string EffectSoundName = "";

    /// <summary>In seconds: what it touches before, it comes from.</summary>
    public float WaitBeforeStartCollisionDetectionTime = 0.5f;

    /// <summary>The body beside it tells where it has touched the ground.</summary>
    public void OnContact(Vector3 point)
    {
        if (done || age < WaitBeforeStartCollisionDetectionTime)
            return;
        done = true;
        Effect.Play(EffectPrefabName, point, EffectTimelenght);
        if (EffectSoundName != "" && WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(EffectSoundName, point);
    }

    protected override void OnEnabled() => (age, done) = (0, false);

    protected override void OnFrame() => age += Clock.Delta;
}
