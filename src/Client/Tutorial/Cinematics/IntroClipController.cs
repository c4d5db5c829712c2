using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// The film that a new player sees first. While it runs the game's own cameras are off; in the end they are on again, and the first battle begins.
/// </summary>
public sealed class IntroClipController : Component
{
    const string Level = "Level";

    /// <summary>In seconds.</summary>
    const float Curtain = 1;

    bool begun, ended;

    /// <summary>The film's own camera.</summary>
    public SceneObject CameraTransform = null!;

    /// <summary>With whom the sky's camera turned before.</summary>
    public SceneObject? CurrentTransform { get; private set; }

    /// <summary>The film has run to its end.</summary>
    public static News IntroClipEnded { get; } = new();

    /// <summary>For the film: its last pictures go dark.</summary>
    public void FadeOut() => App.get.FadeOut(Curtain);

    /// <summary>For the film: that was it.</summary>
    public void EndCutscene() => End(isForced: false);

    protected override void OnFirstFrame()
    {
        wzLog.Debug(this, "Start intro cutscene");
        begun = true;
        App.get.HideLongScreenAdditionalResources();
        if (Scene.Tagged(Level) is { } level)
            Object.SetParent(level, keepWorld: false);
        ShowGameCameras(false);
        // A playlist waits for its track, which nobody has asked for before.
        WzAudioManager.get.StartPlaylist(AudioConstants.intro, fadeIn: false, 0);
        if (Sky is not { } sky)
            return;
        CurrentTransform = sky.CurrentTransform;
        sky.SetCustomTransform(CameraTransform);
    }

    protected override void OnDestroyed()
    {
        // When the game ends, there is nothing left to go on with.
        if (!begun || ended || !App.isInstantinated)
            return;
        wzLog.Info(this, "Force end cutscene");
        End(isForced: true);
    }

    static ArenaEnvironmentViewController? Sky => ArenaEnvironmentMgr.Initialized ? ArenaEnvironmentMgr.instance.ArenaEnvironment : null;

    void End(bool isForced)
    {
        if (ended)
            return;
        ended = true;
        wzLog.Debug(this, "End intro cutscene");
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.StopPlaylist(AudioConstants.intro, true, Curtain);
        App.get.ShowLongScreenAdditionalResources();
        // Whoever ends it early has other plans for the screen, and nobody would uncover it.
        if (!isForced)
            App.get.FadeOut(0);
        ShowGameCameras(true);
        if (Sky is { } sky)
        {
            sky.EnvironmentCameraTransform.Active = true;
            sky.SetCustomTransform(CurrentTransform);
        }
        if (!isForced)
            IntroClipEnded.Tell();
        Object.Destroy();
    }

    static void ShowGameCameras(bool show)
    {
        Places.UseGameCamera(show);
        if (ArenaLobbyMgr.Initialized)
            ArenaLobbyMgr.instance.Cockpit?.CockpitCameraCtr.IsDrawn = show;
    }
}
