namespace Vorrak;

/// <summary>A highlight around and behind an actor that a script asks the view for.</summary>
public sealed class RimAndBackVisualEffect
{
    public ColorInt CulminationFill, CulminationRim, AmbientFill, AmbientRim;

    /// <summary>Which highlight of the arena's back plates, as the arena numbers them.</summary>
    public int HighlightType;

    /// <summary>In seconds; 0 for as long as it isn't cleared.</summary>
    public float TimeToLive;
    public bool Clear;
}
