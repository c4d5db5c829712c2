using System.Numerics;

namespace Vorrak;

/// <summary>Can have a plate of light under its feet.</summary>
public interface IBackplateHiglightUser
{
    /// <summary>Under which the plate is registered; the helper sets it.</summary>
    int BackplateHiglightObjectHashCode { get; set; }
    bool BackplateHiglightEnable { get; set; }

    void RegistryBackplateHighlight(BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM in_type);
    void UnregistryBackplateHighlight();
    void UpdateBackplateHighlightPosition(Vector3 in_worldPosition);
}
