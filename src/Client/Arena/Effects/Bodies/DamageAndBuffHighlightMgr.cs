namespace Vorrak;

/// <summary>Drives the flashes and glows of all views.</summary>
public sealed class DamageAndBuffHighlightMgr : SubsystemMgrBase<DamageAndBuffHighlightMgr>
{
    readonly List<DamageAndBuffHighlightController> controllers = [];
    readonly Stack<BodyEffect> spareLooks = [];

    public int Count => controllers.Count;

    public void Registry(DamageAndBuffHighlightController controller) => controllers.Add(controller);
    public void Unregistry(DamageAndBuffHighlightController controller) => controllers.Remove(controller);

    /// <summary>What a controller lets its body look like. It is given back at the end, since flashes come and go all the time.</summary>
    internal BodyEffect TakeLook() => spareLooks.TryPop(out var spare) ? spare : new(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.HIGHLIGHT);

    internal void GiveBack(BodyEffect look)
    {
        look.End();
        look.Values.Clear();
        spareLooks.Push(look);
    }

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
