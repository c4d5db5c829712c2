namespace Vorrak;

/// <summary>The screen of a battle that is played back from its record.</summary>
public sealed class ArenaReplayTool(VorrakMapView view) : OnlookerTool(view);
