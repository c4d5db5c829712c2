using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Makes all particles here and below larger, faster or later than they were written, so that a template can take over the effect of another
/// one. It does so once, when the effect is made.
/// </summary>
public sealed class ParticleSystemScaler : Component
{
    public float scale = 1, speed = 1;

    /// <summary>In seconds.</summary>
    public float addDelay;

    public void ScaleAll() => DoOnAllPS(ScalePS);
    public void ScaleTimeAll() => DoOnAllPS(ScalePSTime);
    public void AddDelayAll() => DoOnAllPS(AddDelayPS);

    /// <summary>Turns the size of the object itself into that of its particles.</summary>
    [Given]
    public void ScaleToOne()
    {
        scale = Object.LocalScale.X;
        Object.LocalScale = System.Numerics.Vector3.One;
        ScaleAll();
        foreach (var child in Object.Children)
            ScalePos(child);
    }

    public void ScalePS(ParticleSystem system)
    {
        foreach (var emitter in system.Emitter)
        {
            (emitter.Size, emitter.Speed) = (emitter.Size * scale, emitter.Speed * scale);
            (emitter.Gravity, emitter.Rise) = (emitter.Gravity * scale, emitter.Rise * scale);
            (emitter.Radius, emitter.Length) = (emitter.Radius * scale, emitter.Length * scale);
            (emitter.BoxSize, emitter.Offset) = (emitter.BoxSize * scale, emitter.Offset * scale);
        }
    }

    /// <summary>All of it happens sooner, and the particles get just as far.</summary>
    public void ScalePSTime(ParticleSystem system)
    {
        system.Duration /= speed;
        foreach (var emitter in system.Emitter)
        {
            (emitter.At, emitter.Life, emitter.Rate) = (emitter.At / speed, emitter.Life * (1 / speed), emitter.Rate * speed);
            (emitter.Speed, emitter.Spin, emitter.Rise) = (emitter.Speed * speed, emitter.Spin * speed, emitter.Rise * speed);
            (emitter.Drag, emitter.Gravity) = (emitter.Drag * speed, emitter.Gravity * speed * speed);
        }
    }

    public void AddDelayPS(ParticleSystem system) => system.StartDelay += addDelay;

    protected override void OnCreated()
    {
        ScaleAll();
        ScaleTimeAll();
        AddDelayAll();
    }

    void ScalePos(SceneObject one)
    {
        one.LocalPosition *= scale;
        foreach (var child in one.Children)
            ScalePos(child);
    }

    void DoOnAllPS(Action<ParticleSystem> action)
    {
        var systems = new List<ParticleSystem>();
        Object.GetAllBelow(systems, inactiveToo: true);
        systems.ForEach(action);
    }
}
