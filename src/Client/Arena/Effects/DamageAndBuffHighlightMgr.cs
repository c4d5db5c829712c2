namespace Vorrak;

/// <summary>Drives the flashes and glows of all views.</summary>
public sealed class DamageAndBuffHighlightMgr : SubsystemMgrBase<DamageAndBuffHighlightMgr>
{
    readonly List<DamageAndBuffHighlightController> controllers = [];

    public int Count => controllers.Count;

    public void Registry(DamageAndBuffHighlightController controller) => controllers.Add(controller);
    public void Unregistry(DamageAndBuffHighlightController controller) => controllers.Remove(controller);

    public void Update(float seconds)
    {
        // Whoever has nothing more to show takes itself off the list.
        for (var i = controllers.Count - 1; i >= 0; i--)
            controllers[i].Update(seconds);
    }

    public void ClearAll()
    {
        for (var i = controllers.Count - 1; i >= 0; i--)
            controllers[i].End();
    }
}
