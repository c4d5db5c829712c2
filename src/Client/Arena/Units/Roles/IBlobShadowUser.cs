using System.Numerics;

namespace Vorrak;

/// <summary>Has a shadow on the ground, with the ring of its side.</summary>
public interface IBlobShadowUser
{
    /// <summary>Under which the shadow is registered; the helper sets it.</summary>
    int BlobShadowObjectHashCode { get; set; }
    bool BlobShadowEnable { get; set; }

    void RegistryBlobShadow();
    void UnregistryBlobShadow();
    void UpdateBlobShadowPosition(Vector3 in_worldPosition);
}
