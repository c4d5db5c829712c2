namespace Vorrak;

/// <summary>A cinematic flight has the camera, and neither fingers nor the battle move it.</summary>
public sealed class FlightHold : Hold<FlightHold>;
