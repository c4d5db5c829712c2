using Vantorel.Engine;

namespace Vantorel;

/// <summary>What happens in a film, and when. It only goes forwards: whoever wants to see the film again takes a new one.</summary>
public sealed class CinematicaTrack : Component
{
    readonly Queue<EventHolder> coming = [];

    public List<EventHolder> events = [];

    /// <summary>Whom it is about: events beside it that say nobody mean this one.</summary>
    public SceneObject? actor;

    /// <summary>Lets everything happen that is due by then and has not happened yet.</summary>
    /// <param name="sample">Counted from the film's beginning, <see cref="MovieClipController.samplesPerSecond"/> of them.</param>
    public void Sample(int sample)
    {
        while (coming.TryPeek(out var next) && next.sample <= sample)
        {
            coming.Dequeue();
            if (next.enabled)
                next.cinematicaEvent.DoEvent();
        }
    }

    protected override void OnCreated()
    {
        foreach (var holder in events.OrderBy(holder => holder.sample))
            coming.Enqueue(holder);
    }
}
