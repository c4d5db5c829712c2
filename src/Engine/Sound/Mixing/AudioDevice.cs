using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantorel.Engine;

/// <summary>The loudspeakers, as the system offers them.</summary>
static unsafe class AudioDevice
{
    // Seconds; longer than the longest pause
    const float Ahead = 0.2f;

    // Seconds from one look for the loudspeakers to the next. As long as there are none, each wait is twice the last.
    const double ShortestWait = 2;
    const double LongestWait = 600;

    static SoundMix? source;
    static float[] samples = [];
    static SDL_AudioStream* stream;
    static double wait;
    static double nextLook;

    /// <summary>Plays what the mix gives. Without a device that is said once, and the game goes on in silence until there is one.</summary>
    public static void Open(SoundMix mix)
    {
        if (source != null)
            return;
        source = mix;
        (wait, nextLook) = (ShortestWait, Clock.RealNow + ShortestWait);
        if (!Start())
            Device.Write(LogKind.Warning, $"Nothing will be heard: {SDL_GetError()}");
    }

    public static void Close()
    {
        Stop();
        source = null;
    }

    /// <summary>Begins anew where there is no device. The system itself goes from one to the next, but not to a sound server that was restarted.</summary>
    public static void Step()
    {
        if (source == null || Clock.RealNow < nextLook)
            return;
        if (IsThere())
            wait = ShortestWait;
        else
        {
            Stop();
            Start();
            wait = Math.Min(wait * 2, LongestWait);
        }
        nextLook = Clock.RealNow + wait;
    }

    /// <summary>Hands over enough for a pause in which no code runs, and asks the mix for nothing until <see cref="FollowAgain"/>.</summary>
    public static void PlayAhead()
    {
        if (stream == null)
            return;
        SDL_SetAudioStreamGetCallback(stream, null, 0);
        Put(stream, (int)(Ahead * SoundUnits.Rate) * 2);
    }

    public static void FollowAgain()
    {
        if (stream != null)
            SDL_SetAudioStreamGetCallback(stream, &Fill, 0);
    }

    static bool Start()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundUnits.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream == null || !SDL_ResumeAudioStreamDevice(stream))
            return false;
        // While the sound server is away, another way to the card would keep it from coming back.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        return true;
    }

    static void Stop()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    // A device that is gone keeps its name, but is listed no more.
    static bool IsThere()
    {
        if (stream == null)
            return false;
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream));
        using var present = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < present?.Count; i++)
            if (SDL_GetAudioDeviceName(present[i]) == name)
                return true;
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint context, SDL_AudioStream* into, int bytesWanted, int bytesInAll)
    {
        if (bytesWanted >= sizeof(float))
            Put(into, bytesWanted / sizeof(float));
    }

    static void Put(SDL_AudioStream* into, int count)
    {
        if (samples.Length < count)
            samples = new float[count];
        source!.Read(samples.AsSpan(0, count));
        fixed (float* first = samples)
            SDL_PutAudioStreamData(into, (nint)first, count * sizeof(float));
    }
}
