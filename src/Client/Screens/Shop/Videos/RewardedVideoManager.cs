using Vantorel.Engine;
using static Vantorel.DeviceFeatures;

namespace Vantorel;

/// <summary>Says whether there is a film to watch, and shows one, from the first network of the server's order that has any.</summary>
public sealed class RewardedVideoManager : MonoSingleton<RewardedVideoManager>
{
    bool _initialized, _initialized_vungle;

    // How the last film of the network "u" has ended.
    public static News onFinished { get; } = new();
    public static News onSkipped { get; } = new();
    public static News onFailed { get; } = new();

    /// <summary>The network "v"; null without one. Players have none: only testers see practice films.</summary>
    public IVideoNetwork? SecondNetwork { get; set; } = LaunchOptions.get.IsTester ? new PracticeFilms() : null;

    public void InitVideo()
    {
        if (_initialized)
        {
            wzLog.Info(this, "Already initialized");
            return;
        }
        _initialized_vungle = AdTypesPriority.Contains(AD_TYPE_VUNGLE);
        if (AdTypesPriority.Contains(AD_TYPE_KESTRIXADS))
            InitKestrixAds();
        _initialized = true;
    }

    public bool IsVideoAvailable() => VideoAvailability().ad_network != "";

    public VideoAvailabilityStruct VideoAvailability() => new(AdTypesPriority.Find(HasFilm) ?? "");

    public void ShowAd() => ShowAd(VideoAvailability().ad_network);

    public void ShowAd(string network)
    {
        switch (network)
        {
            case "":
                wzLog.Warn(this, "No network specified for ShowAd!");
                break;
            case AD_TYPE_VUNGLE:
                SecondNetwork?.Show(null);
                break;
            case AD_TYPE_KESTRIXADS:
                wzKestrixAds.ShowAd();
                break;
            default:
                wzLog.Warn(this, "Unknown ad network: " + network);
                break;
        }
    }

    protected override void OnCreated() => Window.Paused += PauseFilm;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Window.Paused -= PauseFilm;
    }

    void PauseFilm(bool paused)
    {
        if (_initialized_vungle)
            SecondNetwork?.Pause(paused);
    }

    void InitKestrixAds()
    {
        wzLog.Info(this, "Initializing KestrixAds");
        wzKestrixAds.Initialize();
        if (wzKestrixAds.Client is not { } client)
            return;
        client.Finished.Subscribe(onFinished.Tell);
        client.Skipped.Subscribe(onSkipped.Tell);
        client.Failed.Subscribe(onFailed.Tell);
    }

    // The network "t" never has any.
    bool HasFilm(string network) => network switch
    {
        AD_TYPE_VUNGLE => SecondNetwork?.IsReady(null) ?? false,
        AD_TYPE_KESTRIXADS => wzKestrixAds.IsReady(),
        _ => false,
    };

    /// <summary>Empty when none can show a film.</summary>
    public readonly record struct VideoAvailabilityStruct(string ad_network);
}
