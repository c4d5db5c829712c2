namespace Vantorel;

/// <summary>Where the game looks for its server.</summary>
public sealed class ServerAddress : ClassSingleton<ServerAddress>
{
    /// <summary>Another server than the built-in one, if a link has named it.</summary>
    public string? FromLink { get; set; }

    /// <summary>As "sf://host:port".</summary>
    public string Url => FromLink ?? BuildSettings.SERVER_URL;
}
