/*
 * Keeps a list of marks and rebuilds the particles from it at each Update. Registry adds a mark
 * and fetches the shared particle system if there is none alive; Unregistry only detaches the
 * view, and Update then fades the mark out and removes it. When the last mark is gone, Update
 * hands the system back to the pool through ClearAll.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The marks of all who stand in frost. They are the particles of one system, which exists only while there are any.</summary>
public sealed class StasisBuffRenderMgr : SubsystemMgrBase<StasisBuffRenderMgr>
{
    const string STASIS_BUFF_PARTICLE_SYSTEM_PREFAB_NAME = "StasisBaffParticleSystem";
    const float FADEIN_FADEOUT_TIME = 0.15f, ROTATION_SPEED = 10;

    readonly List<Mark> marks = [];
    ParticleSystem? particles;
    Particle[] buffer = [];

    /// <summary>
    /// Marks that are fading out still count.
    /// </summary>
    public int Count => marks.Count;

    /// <param name="size">1 fits somebody of middling size.</param>
    public void Registry(ArenaStasisBuffEffectViewController view, float size)
    {
        if (!particles.Alive())
            particles = ArenaObjectsPool.get.request_object(STASIS_BUFF_PARTICLE_SYSTEM_PREFAB_NAME)?.Get<ParticleSystem>();
        // Without a particle system no mark is kept, and the next call asks the pool again.
        if (particles != null)
            marks.Add(new() { View = view, Size = size, Position = view.GetPosition() });
    }

    public void Unregistry(ArenaStasisBuffEffectViewController view)
    {
        foreach (var mark in marks)
            if (mark.View == view)
                mark.View = null;
    }

    public void Update(float seconds)
    {
        if (particles == null)
            return;
        // Sized before marks are removed, so it holds all that remain. It grows to twice the need,
        // at least 16: 20 marks give 40 places.
        if (buffer.Length < marks.Count)
            buffer = new Particle[Math.Max(16, marks.Count * 2)];
        // Runs backwards so that RemoveAt does not shift marks that are still to be visited.
        for (var i = marks.Count - 1; i >= 0; i--)
        {
            var mark = marks[i];
            // A detached mark stays where its view was last seen.
            mark.Position = mark.View?.GetPosition() ?? mark.Position;
            mark.Turn += ROTATION_SPEED * seconds;
            // A full fade takes 0.15 s either way, so a frame of 0.03 s changes the opacity by
            // 0.2. A mark detached at 0.4 fades from there and is gone sooner.
            mark.Opacity = Math.Min(1, mark.Opacity + (mark.View != null ? seconds : -seconds) / FADEIN_FADEOUT_TIME);
            if (mark.Opacity <= 0)
                marks.RemoveAt(i);
        }
        if (marks.Count == 0)
        {
            ClearAll();
            return;
        }
        for (var i = 0; i < marks.Count; i++)
            buffer[i] = new Particle
            {
                Position = marks[i].Position,
                Turn = new Vector3(0, 0, marks[i].Turn),
                StartSize = marks[i].Size * particles.Emitter[0].Size.At(0, 0),
                StartColor = new Vector4(1, 1, 1, marks[i].Opacity),
                StartLife = 1,
                Life = 1,
            };
        // Only the first marks.Count entries are current; those behind them may be left from
        // earlier updates.
        particles.Write(buffer.AsSpan(0, marks.Count));
    }

    /// <summary>
    /// Drops the marks at once, without a fade.
    /// </summary>
    public void ClearAll()
    {
        marks.Clear();
        if (particles.Alive())
            ArenaObjectsPool.get.return_object_to_pool(particles.Object);
        particles = null;
    }

    sealed class Mark
    {
        /// <summary>Null from when it fades away.</summary>
        public ArenaStasisBuffEffectViewController? View;
        public Vector3 Position;
        public float Size, Turn, Opacity;
    }
}
