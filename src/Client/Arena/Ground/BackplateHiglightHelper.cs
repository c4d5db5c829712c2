/*
 * Links a view to its plate by a key that the view itself keeps: registering stores it, moving and
 * unregistering hand it back to the manager.
 */
using System.Numerics;

namespace Vorrak;

/// <summary>Registers views for their plates.</summary>
public static class BackplateHiglightHelper
{
    /// <summary>A plate of scale 1 fits a body of 250 units.</summary>
    public const float INVERCE_BACKPLATE_HIGLIGHT_REFERENCE_RADIUS = 0.004f;

    /// <summary>
    /// Takes only the two STANDART types; the manager throws on NONE and AUTO.
    /// </summary>
    public static void RegistryBackplateHighlight(
        IBackplateHiglightUser user, BackplateHiglightMgr.HIGHLIGHT_TYPE_ENUM type, float scale, Vector3 worldPosition)
    {
        user.BackplateHiglightObjectHashCode = BackplateHiglightMgr.instance.RegistryUser(type, scale, worldPosition);
        // Keys count up from 1, so 0 means no plate.
        user.BackplateHiglightEnable = user.BackplateHiglightObjectHashCode != 0;
    }

    public static void UnregistryBackplateHighlight(IBackplateHiglightUser user)
    {
        BackplateHiglightMgr.instance.UnregistryUser(user.BackplateHiglightObjectHashCode);
        // The key stays, since the plate is still fading.
        user.BackplateHiglightEnable = false;
    }

    public static void UpdateBackplateHighlightPosition(IBackplateHiglightUser user, Vector3 worldPosition) =>
        BackplateHiglightMgr.instance.UpdateHighlightPosition(user.BackplateHiglightObjectHashCode, worldPosition);
}
