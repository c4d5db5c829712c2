using Vantorel.Engine;

namespace Vantorel;

/// <summary>An invisible margin around a selectable item that takes the pointer, too.</summary>
public sealed class UISelectableTriggerOffset : Graphic
{
    /// <summary>Fingers need it, a mouse does not.</summary>
    public bool OnlyForMobile;

    internal static void SwitchBelow(SceneObject item)
    {
        var margins = new List<UISelectableTriggerOffset>();
        item.GetAllBelow(margins, inactiveToo: true);
        foreach (var margin in margins)
            if (margin.OnlyForMobile)
                margin.Object.Active = PlatformHelper.IsMobilePlatform;
    }
}
