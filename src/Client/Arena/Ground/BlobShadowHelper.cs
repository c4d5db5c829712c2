using System.Numerics;

namespace Vorrak;

/// <summary>Registers views for their shadows.</summary>
public static class BlobShadowHelper
{
    public static void RegistryBlobShadow(IBlobShadowUser user, int actorClassCode, Vector3 worldPosition, bool isEnemy) { }
    public static void UnregistryBlobShadow(IBlobShadowUser user) => user.BlobShadowEnable = false;
    public static void UpdateBlobShadowPosition(IBlobShadowUser user, Vector3 worldPosition) { }
}
