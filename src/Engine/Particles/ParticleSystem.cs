using System.Buffers;

namespace Vantorel.Engine;

/// <summary>Many small pictures that are born, fly and fade, drawn in one call, in the order in which they were born.</summary>
public sealed class ParticleSystem : QuadRenderer
{
    static readonly List<ParticleSystem> Working = [];

    Particle[] particles = [];
    float[] owed = [];
    float delay;
    bool playing;

    public ParticleSystem() => Leans = true;

    /// <summary>The kinds of particles that it sends out. At least one is needed.</summary>
    public List<Emitter> Emitter { get; set; } = [];

    /// <summary>Seconds until it ends or begins again.</summary>
    public float Duration { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Seconds before anything comes.</summary>
    public Amount StartDelay { get; set; } = 0;

    public bool PlayWhenEnabled { get; set; } = true;

    /// <summary>Particles stay where they are when the object moves on.</summary>
    public bool World { get; set; }

    /// <summary>It lies under whoever stands there, as shadows and rings do.</summary>
    public bool OnGround { get; set; }

    /// <summary>In degrees: everything is born turned so much further.</summary>
    public float Roll { get; set; }

    /// <summary>
    /// How much of it is seen until it is switched off, from 0 to 1: fewer come of a steady stream, and each covers less. What lies on the ground stays.
    /// </summary>
    public float Presence { get; set; } = 1;

    /// <summary>Nothing new comes while so many live.</summary>
    public int MaxCount { get; set; } = 1000;

    /// <summary>Off, it sends out nothing by itself; what lives goes on.</summary>
    public bool Emitting { get; set; } = true;

    /// <summary>Seconds since it began, or began again.</summary>
    public float Time { get; set; }

    public int Count { get; private set; }

    /// <summary>There are particles, or there will be.</summary>
    public bool IsAlive => Count > 0 || playing && Emitting && (Loop || Time < Duration);

    public override Box Bounds => ParticleQuads.Bounds(this, Living);

    /// <summary>Sends out particles of the first emitter, or of the one that is asked for.</summary>
    public void Emit(int count) => Emit(default, count);

    public void Emit(in EmitParams wishes, int count = 1)
    {
        for (var i = 0; i < count; i++)
            Add(wishes, age: 0);
    }

    public void Play()
    {
        if (!Loop && Time >= Duration)
            Time = 0;
        if (!playing)
            delay = StartDelay.At(0, Chance.Range(0f, 1f));
        playing = true;
    }

    /// <summary>Sends out nothing more; what lives goes on.</summary>
    public void Stop() => playing = false;

    public void Clear()
    {
        Count = 0;
        Array.Clear(owed);
    }

    /// <summary>Copies the living particles, the oldest first, as many as there is room for, and tells how many.</summary>
    public int Read(Span<Particle> into)
    {
        var count = Math.Min(into.Length, Count);
        particles.AsSpan(0, count).CopyTo(into);
        return count;
    }

    /// <summary>Puts these particles in the place of all others.</summary>
    public void Write(ReadOnlySpan<Particle> from)
    {
        foreach (ref readonly var particle in from)
            if ((uint)particle.Emitter >= Emitter.Count)
                throw new ArgumentException($"{Object.Path} has no emitter {particle.Emitter}");
        MakeRoom(from.Length);
        from.CopyTo(particles);
        Count = from.Length;
    }

    /// <summary>Goes on by so many seconds at once.</summary>
    public void Advance(float seconds)
    {
        Age(seconds);
        if (playing)
            Run(seconds);
    }

    internal static void Step()
    {
        foreach (var system in Working)
            system.Advance(Clock.Delta);
    }

    internal ReadOnlySpan<Particle> Living => particles.AsSpan(0, Count);

    /// <summary>Takes the memory for that many systems at once which send out as many particles as most do.</summary>
    public static void SetAside(int systems)
    {
        const int Most = 256;
        var rooms = new Particle[systems][];
        for (var size = 16; size <= Most; size *= 2)
        {
            for (var i = 0; i < systems; i++)
                rooms[i] = ArrayPool<Particle>.Shared.Rent(size);
            foreach (var room in rooms)
                ArrayPool<Particle>.Shared.Return(room);
        }
    }

    protected override void OnCreated()
    {
        Shared ??= OnGround ? ParticleAtlas.GroundMaterial : ParticleAtlas.Material;
        owed = new float[Emitter.Count];
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Working.Add(this);
        if (!PlayWhenEnabled)
            return;
        Time = 0;
        Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Working.Remove(this);
        Presence = 1;
        Stop();
        Clear();
        ArrayPool<Particle>.Shared.Return(particles);
        particles = [];
    }

    protected override void Build(Quads quads, in View view) => ParticleQuads.Add(this, Living, quads, view);

    void Age(float seconds)
    {
        // Whoever goes leaves a gap that the younger ones close: callers rely on the order of birth.
        var kept = 0;
        var air = Air.Around(this);
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref particles[i];
            particle.Life -= seconds;
            if (particle.Life <= 0)
                continue;
            if (seconds > 0)
                air.Move(ref particle, Emitter[particle.Emitter], seconds);
            if (kept != i)
                particles[kept] = particle;
            kept++;
        }
        Count = kept;
    }

    void Run(float seconds)
    {
        if (delay > 0)
        {
            delay -= seconds;
            if (delay > 0)
                return;
            (seconds, delay) = (-delay, 0);
        }
        while (playing)
        {
            var to = MathF.Min(Time + seconds, Duration);
            EmitBetween(Time, to, seconds);
            seconds -= to - Time;
            Time = to;
            if (to < Duration || !Loop || Duration <= 0)
                break;
            Time = 0;
        }
        playing &= Loop || Time < Duration;
    }

    /// <param name="ahead">Seconds from the first moment to the present one.</param>
    void EmitBetween(float from, float to, float ahead)
    {
        if (!Emitting)
            return;
        if (owed.Length < Emitter.Count)
            Array.Resize(ref owed, Emitter.Count);
        for (var i = 0; i < Emitter.Count; i++)
        {
            var emitter = Emitter[i];
            var wishes = new EmitParams { Emitter = i };
            if (emitter.At >= from && emitter.At < to)
            {
                var count = (int)MathF.Round(emitter.Count.At(0, Chance.Range(0f, 1f)));
                for (var one = 0; one < count; one++)
                    Add(wishes, ahead - (emitter.At - from));
            }
            var rate = emitter.Rate.At(Duration > 0 ? from / Duration : 0, Chance.Range(0f, 1f)) * Presence;
            if (rate <= 0)
                continue;
            owed[i] += rate * (to - from);
            while (owed[i] >= 1)
            {
                owed[i]--;
                Add(wishes, ahead - (to - from) + owed[i] / rate);
            }
        }
    }

    /// <param name="age">Seconds since its birth, which may lie between two frames.</param>
    void Add(in EmitParams wishes, float age)
    {
        if (Count >= MaxCount || wishes.Emitter >= Emitter.Count)
            return;
        var born = ParticleBirth.Make(this, Emitter[wishes.Emitter], wishes);
        born.Life -= age;
        if (born.Life <= 0)
            return;
        if (age > 0)
            Air.Around(this).Move(ref born, Emitter[born.Emitter], age);
        MakeRoom(Count + 1);
        particles[Count++] = born;
    }

    void MakeRoom(int count)
    {
        if (count <= particles.Length)
            return;
        // Most systems play for a moment and then lie in a pool of objects: they lend each other their room.
        var larger = ArrayPool<Particle>.Shared.Rent(Math.Max(count, Math.Max(16, particles.Length * 2)));
        Living.CopyTo(larger);
        ArrayPool<Particle>.Shared.Return(particles);
        particles = larger;
    }
}
