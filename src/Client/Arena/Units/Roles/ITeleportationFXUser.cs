using Vantorel.Engine;

namespace Vorrak;

/// <summary>Arrives in a column of light.</summary>
public interface ITeleportationFXUser
{
    /// <summary>How the light builds it up; without one it simply stands there.</summary>
    ArenaTeleportFXDesc? TeleportFXDesc { get; }

    // The light while it lasts.
    bool DeployTeleportationFXIsUsedNow { get; set; }
    SceneObject? DeployTeleportationFX { get; set; }
    UnitTeleportFXController? DeployTeleportationFXController { get; set; }

    void ApplyUnitTeleportationEffect();
    void ClearUnitTeleportationEffect();
}
