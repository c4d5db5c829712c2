namespace Vorrak;

/// <summary>Somebody's hold on the camera: no finger moves it, though the arena still feels them.</summary>
public sealed class CameraHold : Hold<CameraHold>;
