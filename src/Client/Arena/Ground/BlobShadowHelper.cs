using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Registers views for their shadows.</summary>
public static class BlobShadowHelper
{
    /// <param name="isEnemy">Picks the ring: a circle for the player's own, a red octagon for the others.</param>
    public static void RegistryBlobShadow(IBlobShadowUser user, int actorClassCode, Vector3 worldPosition, bool isEnemy)
    {
        // Each use of a pooled view has a shadow of its own, so that the last one can fade away where it lay.
        user.BlobShadowObjectHashCode = ArenaBlobShadowMgr.instance.RegistryBlobShadowUser(actorClassCode, ((Component)user).Object, worldPosition, isEnemy);
        user.BlobShadowEnable = user.BlobShadowObjectHashCode != 0;
    }

    public static void UnregistryBlobShadow(IBlobShadowUser user)
    {
        ArenaBlobShadowMgr.instance.UnregistryBlobShadowUser(user.BlobShadowObjectHashCode);
        user.BlobShadowEnable = false;
    }

    public static void UpdateBlobShadowPosition(IBlobShadowUser user, Vector3 worldPosition) =>
        ArenaBlobShadowMgr.instance.UpdateBlobShadowUserPosition(user.BlobShadowObjectHashCode, worldPosition);
}
