namespace Vantorel;

/// <summary>
/// Answers whether sounds have to be fetched, which they never have: they ship with the game. Music itself is played by the playlists of
/// <see cref="WzAudioManager"/>.
/// </summary>
public sealed class MusicManager : MonoSingleton<MusicManager>
{
    internal const string MUSIC_VOLUME_KEY = "Music_Volume", SFX_VOLUME_KEY = "SFX_Volume";
    const string SoundsBundle = "masteraudio";

    [Given] public static bool ShouldDownloadSounds() => false;

    /// <summary>The sounds' own bundle, if there were one, does not lie on this machine.</summary>
    [Given] public static bool WouldPerformActualSoundsDownload() => !AssetBundleManager.IsWWWCached(SoundsDownloadUrl(), AssetsDownloadManager.SOUNDS_VERSION);

    public static string SoundsDownloadUrl() => string.Format(
        RulesContext.Client.Config.Value<string>("urls", "static", "bundles") ?? BuildSettings.BUNDLES_URL,
        PlatformHelper.currentPlatform(), BuildSettings.VERSION_NUMBER, SoundsBundle);

    /// <summary>Makes the mixer as loud as the two preferences say, in decibels.</summary>
    [Given]
    public static void SetVolume()
    {
        WzAudioManager.get.musicVolume = PlayerPrefsManager.GetFloat(MUSIC_VOLUME_KEY, 0.5f);
        WzAudioManager.get.soundsVolume = PlayerPrefsManager.GetFloat(SFX_VOLUME_KEY, 1);
    }
}
