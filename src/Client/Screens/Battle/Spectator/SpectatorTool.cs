namespace Vorrak;

/// <summary>The screen of somebody who watches a battle of others while it is fought.</summary>
public sealed class SpectatorTool(VorrakMapView view) : OnlookerTool(view);
