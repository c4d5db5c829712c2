using Vantorel.Engine;

namespace Vantorel;

/// <summary>Plays a film: brings its actors, and then tells all tracks below how far it has got. It keeps the game's pace.</summary>
public sealed class MovieClipController : Component
{
    public const int samplesPerSecond = 30;

    readonly List<CinematicaTrack> tracks = [];
    readonly List<Animator> animators = [];
    float clock;
    int previousSample = -1;

    /// <summary>In the order in which they come.</summary>
    public List<CinematicaActor> actors = [];

    /// <summary>All actors come at once; otherwise one a frame, so that the game does not stop for them.</summary>
    public bool createInOneFrame;

    /// <summary>All actors are there, and the film runs.</summary>
    public bool Initialized { get; private set; }

    [Given] public SceneObject? FindNode(string path) => Object.Child(path);

    /// <summary>For films that end with a new start of the game.</summary>
    public void RestartApp() => App.get.RestartApp(dropSavedActions: false);

    protected override void OnCreated()
    {
        Object.GetAllBelow(tracks, inactiveToo: true);
        Object.GetAllBelow(animators);
    }

    protected override void OnFirstFrame()
    {
        // Nobody moves before everybody is there.
        foreach (var animator in animators)
            animator.Enabled = false;
        Routines.Start(Prepare(), this);
    }

    protected override void OnFrame()
    {
        if (!Initialized)
            return;
        clock += Clock.Delta;
        var sample = (int)(clock * samplesPerSecond);
        if (sample == previousSample)
            return;
        previousSample = sample;
        foreach (var track in tracks)
            track.Sample(sample);
    }

    IEnumerator<Wait?> Prepare()
    {
        foreach (var actor in actors)
        {
            actor.Build(Object);
            if (!createInOneFrame)
                yield return null;
        }
        foreach (var animator in animators)
            if (animator.Alive())
                animator.Enabled = true;
        Initialized = true;
    }
}
