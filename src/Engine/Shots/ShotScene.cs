namespace Vantorel.Engine;

/// <summary>
/// A scene that the verb "shot" can draw. Whatever derives from it is on the list by itself, whichever room it stands in.
/// Chance is seeded and frames have a fixed length, so it looks the same in every run.
/// </summary>
public abstract class ShotScene
{
    /// <summary>What it is called on the command line.</summary>
    public abstract string Name { get; }

    /// <summary>The picture's size in pixels, unless the command line tells another.</summary>
    public virtual (int Width, int Height) Size => (640, 960);

    /// <summary>The moment that shows it best, in seconds from its beginning, unless the command line tells another.</summary>
    public virtual double After => 0;

    /// <summary>How many moments stand side by side, and the seconds between them, unless the command line tells another.</summary>
    public virtual (int Count, double Every) Strip => (1, 0.1);

    /// <summary>Puts everything into the empty scene tree, cameras too. What should happen later belongs into routines.</summary>
    public abstract void Build();

    /// <summary>Goes towards a moment without drawing what lies before it, where a scene can do that. Answers the seconds that are left.</summary>
    public virtual double Skip(double seconds) => seconds;
}
