using Vantorel.Engine;

namespace Vantorel;

/// <summary>The root of the program: it exists from the first frame to the last, and owns the screens that lie over all others.</summary>
public sealed class App : MonoSingleton<App>
{
    /// <summary>The program is ending, and takes nothing apart any more that ends with it anyway.</summary>
    public bool isQuit;

    /// <summary>Another server than the built-in one, if a link has named it.</summary>
    public string? customServerUrlFromURLSCHEME;

    /// <summary>Where icons come from.</summary>
    public AtlasManager AtlasesList => field ??= Object.Get<AtlasManager>() ?? Object.Add<AtlasManager>();

    protected override void OnCreated() => UIFormManager.Create();
}
