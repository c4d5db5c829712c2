namespace Vorrak;

/// <summary>The view of the lobby. It has no screens yet.</summary>
public sealed class VorrakBuilderMapView : MapView
{
    protected override void OnFirstFrame()
    {
        wzLog.InfoOnce(nameof(VorrakBuilderMapView), "The lobby has no screens yet.");
        OnViewInitialized();
    }

    protected override void OnDestroyed()
    {
        UnsubscribeToEvents();
        DestroyTool();
    }
}
