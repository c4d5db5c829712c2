namespace Vantorel;

/// <summary>Where the game looks for its server.</summary>
public sealed class ServerAddress : ClassSingleton<ServerAddress>
{
    /// <summary>Another server than the built-in one, if a link has named it.</summary>
    public string? FromLink { get; set; }

    /// <summary>It is not the one in this program.</summary>
    public bool IsElsewhere => (FromLink ?? LaunchOptions.get.ServerUrl) != null;

    /// <summary>For testers: whichever server it is, it seems to be under maintenance.</summary>
    public bool SeemsInMaintenance { get; set; }

    /// <summary>As "sf://host:port".</summary>
    public string Url => SeemsInMaintenance ? Real.TrimEnd('/') + DebugTool.SimulateMaintenacePostFix : Real;

    string Real => FromLink ?? LaunchOptions.get.ServerUrl ?? BuildSettings.SERVER_URL;
}
