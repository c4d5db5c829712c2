namespace Vantorel;

/// <summary>The shop or system that this build is made for. Testers can pretend another one; what the machine really is they cannot change.</summary>
public static class PlatformHelper
{
    /// <summary>The edition that this really is.</summary>
    public const Platforms Build = Platforms.standalone;

    /// <summary>What a tester pretends.</summary>
    public static Platforms debugPlatform = Platforms.unknown;

    public static Platforms currentPlatform() => debugPlatform == Platforms.unknown ? Build : debugPlatform;

    /// <summary>Its name, as keys and requests carry it.</summary>
    public static string currentPlatformWithSuffics() => currentPlatform().ToString();

    public static Platforms CurrentPlatformForGUI() => currentPlatform();

    public static Platforms CurrentPlatformForSocialFeatures() =>
        IsAndroidAndNotAmazon || IsGpgsEnabledPlatform ? Platforms.android : IsAmazon ? Platforms.amazon : IPhonePlayer ? Platforms.iphone : currentPlatform();

    public static bool IsEditor => currentPlatform() == Platforms.editor;
    public static bool IsAmazon => currentPlatform() == Platforms.amazon;
    public static bool IsAmazonOrAndroid => currentPlatform() is Platforms.amazon or Platforms.android;
    public static bool IPhonePlayer => currentPlatform() is Platforms.iphone or Platforms.iphone_tamsol;
    [Given] public static bool IsBrevantaBuild => currentPlatform() == Platforms.brevanta;
    public static bool IsGpgsEnabledPlatform => currentPlatform() is Platforms.android or Platforms.samsung or Platforms.tstore or Platforms.brevanta;
    [Given] public static bool IsWindowsPlatform => currentPlatform() == Platforms.win8 || IsEditor && OperatingSystem.IsWindows();

    // What the program runs on.
    public static bool IsAnyAndroid => OperatingSystem.IsAndroid();
    public static bool IsAndroidAndNotAmazon => IsAnyAndroid && !IsAmazon;
    public static bool IsMobilePlatform => IsAnyAndroid || OperatingSystem.IsIOS();

    // This build runs on desktops and draws with OpenGL.
    public static bool IsTamsolBuild => false;
    public static bool IsRunningOnXBox => false;
    public static bool IsWsaPlayer => false;
    public static bool IsWsaMobilePlatform => false;
}
