using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Lets a speech service speak a line of text, one at a time, while the music steps back. Without such a service the setting "tts_route" is empty,
/// and lines are only read. A route without a server is one of the game's own.
/// </summary>
public sealed class TTSManager : MonoSingleton<TTSManager>
{
    const string Voice = "jane";
    const float LobbyFade = 0.5f;
    const int LobbyQuiet = -20;

    /// <summary>What was spoken last, in this whole run. Nobody hears the same line twice in a row.</summary>
    static string LastPlayedKey = "";

    Job? _loadClipJob, _isPlayingClipJob;
    ClipRequest? _requestData;
    WzAudioSource? _source;

    /// <summary>A line has been spoken to its end.</summary>
    public News SoundPlayed { get; } = new();

    public bool IsSpeaking => _source.OrNull() is { IsPlaying: true };

    public static bool SameAsLast(string code) => ClipRequest.GetKeyByCodeAndLocale(code, ClipRequest.CurrentLocale) == LastPlayedKey;

    /// <summary>Has a line spoken; the one before it ends.</summary>
    /// <param name="code">Tells the line from all others.</param>
    /// <param name="cb">Called once: when the line begins, or when it is certain that it will not be heard.</param>
    public void LoadClip(string text, string code, Action? cb)
    {
        StopLoadingAndPlaying();
        _requestData = ClipRequest.Create(text, code, Voice);
        _loadClipJob = Job.make(LoadSteps(_requestData, cb));
    }

    public void StopLoadingAndPlaying()
    {
        _source = null;
        JobHelper.kill_job(_loadClipJob);
        JobHelper.kill_job(_isPlayingClipJob);
        if (_requestData == null || !WzAudioManager.isInstantinated)
            return;
        WzAudioManager.get.StopSound2D(_requestData.GetKey());
        LetMusicReturn();
    }

    /// <summary>The same, unless another line is being spoken.</summary>
    public void StopLoadingAndPlayingByCode(string code)
    {
        if (_requestData?.GetKey() == ClipRequest.GetKeyByCodeAndLocale(code, ClipRequest.CurrentLocale))
            StopLoadingAndPlaying();
    }

    protected override void OnCreated() => Singletons.Add(static () => LastPlayedKey = "");

    IEnumerator<Wait?> LoadSteps(ClipRequest request, Action? cb)
    {
        var loading = Load(request);
        yield return Wait.While(() => !loading.IsCompleted);
        cb?.Invoke();
        if (loading.IsCompletedSuccessfully)
            Play(request.GetKey(), loading.Result.ToClip(request.GetKey()));
        else
            Network.Complain(nameof(TTSManager), "", loading.Exception!.GetBaseException().Message);
    }

    static async Task<MpegAudio> Load(ClipRequest request)
    {
        var answer = await (ClipRequest.IsForGameServer ? Ask(request) : WebUtils.Post(request.GetUri(), request.Fields));
        return await Task.Run(() => MpegAudio.Read(answer));
    }

    static Task<byte[]> Ask(ClipRequest request)
    {
        var clip = new TaskCompletionSource<byte[]>();
        Network.Requests.requestRoute(ClipRequest.Route, Json.Write(new JsonMap(request.Fields.Select(static field =>
            KeyValuePair.Create(field.Key, (object?)field.Value)))), (error, answer) =>
        {
            if (string.IsNullOrEmpty(error))
                clip.SetResult(Convert.FromBase64String(Json.ParseMap(answer!).Get("clip", "")));
            else
                clip.SetException(new IOException(error));
        });
        return clip.Task;
    }

    void Play(string key, AudioClip clip)
    {
        if (key == LastPlayedKey)
            return;
        LastPlayedKey = key;
        _source = WzAudioManager.get.PlayNewSound2D(key, clip);
        JobHelper.kill_job(_isPlayingClipJob);
        _isPlayingClipJob = Job.make(WatchSteps());
    }

    IEnumerator<Wait?> WatchSteps()
    {
        WzAudioManager.get.TTSFadeOutMusic();
        if (UIScreenshoter.ScreenshotCounter == 0)
            WzAudioManager.get.CockpitSoundsFadeOut(LobbyFade, LobbyQuiet);
        do
            yield return null;
        while (IsSpeaking);
        SoundPlayed.Tell();
        LetMusicReturn();
    }

    // While a picture lies behind a form, the lobby is quiet anyway.
    static void LetMusicReturn()
    {
        WzAudioManager.get.TTSFadeInMusic();
        if (UIScreenshoter.ScreenshotCounter == 0)
            WzAudioManager.get.CockpitSoundsFadeIn(LobbyFade);
    }
}
