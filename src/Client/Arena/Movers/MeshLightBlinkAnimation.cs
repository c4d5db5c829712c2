using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A light that comes, stays, goes and pauses. Each begins somewhere else in that round.</summary>
public sealed class MeshLightBlinkAnimation : Component
{
    static readonly int OpacityLevel = Shaders.Id("_OpacityLevel");

    Renderer? shown;
    float time;

    /// <summary>In seconds.</summary>
    public float AttackTime, SustainTime, ReleaseTime, VoidTime;

    /// <summary>How bright it is at a time of its round, from 0 to 1.</summary>
    public float LevelAt(float seconds)
    {
        if (seconds < AttackTime)
            return seconds / AttackTime;
        var released = seconds - AttackTime - SustainTime;
        return released < 0 ? 1 : released < ReleaseTime ? 1 - released / ReleaseTime : 0;
    }

    protected override void OnCreated()
    {
        shown = Object.Get<Renderer>();
        if (shown == null)
            wzLog.Error(this, "!!! render is Empty");
    }

    protected override void OnEnabled() => time = Chance.Range(0, Round);

    protected override void OnFrame()
    {
        time += Clock.SmoothDelta;
        if (time >= Round)
            time = 0;
        if (shown?.Shared is { } material)
            shown.SetValue(OpacityLevel, new Vector4(LevelAt(time) * material.GetFloat(OpacityLevel)));
    }

    float Round => AttackTime + SustainTime + ReleaseTime + VoidTime;
}
