namespace Vantorel;

/// <summary>A bundle on its way, and who waits for it.</summary>
sealed class AssetBundleRequest
{
    readonly List<(Action<AssetBundle?> Call, bool IsDependency)> callbacks = [];

    /// <param name="isDependency">Another bundle waits for this one, and must hear of it whatever becomes of all requests.</param>
    public void RegisterCallback(Action<AssetBundle?>? callback, bool isDependency)
    {
        if (callback != null && !callbacks.Exists(known => known.Call == callback))
            callbacks.Add((callback, isDependency));
    }

    /// <summary>Whoever has asked gets nothing now. Bundles that wait for this one go on waiting.</summary>
    public void GiveUp()
    {
        var asked = callbacks.FindAll(static callback => !callback.IsDependency);
        callbacks.RemoveAll(static callback => !callback.IsDependency);
        Call(asked, null);
    }

    public void ProcessCallbacks(AssetBundle? bundle) => Call([.. callbacks], bundle);

    static void Call(List<(Action<AssetBundle?> Call, bool)> callbacks, AssetBundle? bundle)
    {
        foreach (var (call, _) in callbacks)
            try
            {
                call(bundle);
            }
            // The others wait too.
            catch (Exception e)
            {
                wzLog.Error(e);
            }
    }
}
