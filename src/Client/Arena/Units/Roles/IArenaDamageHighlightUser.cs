using Vantorel.Engine;

namespace Vorrak;

/// <summary>Flashes when it is hit, and glows while a buff is on it.</summary>
public interface IArenaDamageHighlightUser
{
    /// <summary>Exists only while something shows.</summary>
    DamageAndBuffHighlightController? DamageAndBuffHighlightControllerInstance { get; set; }

    bool AllowDamageHighlight { get; set; }
    bool AllowDamageRimHighlight { get; set; }

    void ApplyDamageHighlighEffectImpl();
    void ClearDamageHighlighEffectImpl();
    void SetBuffImpl(HighlightColorPair in_buffCulminationColor, HighlightColorPair in_buffAmbientColor);
    void StopBuffImpl();
}

/// <summary>Is also squashed by a hit.</summary>
public interface IArenaDamageHighlightUserForUnit
{
    SceneObject DamageScaleTransform { get; }
    float DamageScaleFactor { get; }
}
