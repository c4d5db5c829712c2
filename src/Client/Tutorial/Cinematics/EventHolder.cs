namespace Vantorel;

/// <summary>An event at its place on a track.</summary>
public sealed class EventHolder
{
    public int sample;
    public CinematicaEventBase cinematicaEvent = null!;

    /// <summary>Off, the film goes on without it.</summary>
    public bool enabled = true;

    public EventHolder() { }

    public EventHolder(CinematicaEventBase cinematicaEvent) => this.cinematicaEvent = cinematicaEvent;
}
