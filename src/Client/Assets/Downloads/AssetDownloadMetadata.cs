using Vantorel.Engine;

namespace Vantorel;

/// <summary>A bundle that is fetched while the game runs, and applied to what is on the screen.</summary>
public sealed class AssetDownloadMetadata
{
    /// <summary>Written small in its address. A bundle of music names its clip so.</summary>
    public string bundle_name = "";

    public required IAssetDownloadProcessor processor;

    // Where it comes from, for each family of platforms
    public AssetDownloadType android_download_type = AssetDownloadType.NET;
    public AssetDownloadType wsa_download_type = AssetDownloadType.NET;
    public AssetDownloadType steam_download_type = AssetDownloadType.NET;

    /// <summary>The only platforms that it is for; null for all.</summary>
    public Platforms[]? platforms;

    /// <summary>The machines that it is for; AUTO for all.</summary>
    public EAssetDownloaderSettingsQuality quality;

    /// <summary>The version of the program unless given.</summary>
    public int? forced_version;

    /// <summary>Its pictures have "hires_" or "midres_" before the names of what they are for.</summary>
    public bool RemoveMidresHiresPref;

    /// <summary>What was taken from it stays.</summary>
    public bool unload_bundle_after_process_asset = true;

    /// <summary>Puts a picture onto a material in a way of its own, and says whether it could.</summary>
    public Action<Material, Texture, Action<bool>>? CustomMaterialSetupHandler { get; init; }

    // How far it is

    public AssetBundle? bundle;
    public string bundle_url = "";
    public bool downloaded, applied;
    public int retry_count;
    public string last_error = "";

    public override string ToString() => $"{bundle_name} ({quality}, version {forced_version})";
}

public enum AssetDownloadType { StreamingAssets, NET, None }

/// <summary>Applies a fetched bundle to what is on the screen.</summary>
public interface IAssetDownloadProcessor
{
    /// <param name="bundle">Null when it could not be had.</param>
    /// <param name="cb">Called once at the end: whether anything was applied.</param>
    IEnumerator<Wait?> process_asset(AssetDownloadMetadata metadata, AssetBundle? bundle, Action<bool> cb);
}
