namespace Vorrak;

/// <summary>Shows a Keelguard.</summary>
public sealed class RhinoViewController : RhinoViewControllerBase;
