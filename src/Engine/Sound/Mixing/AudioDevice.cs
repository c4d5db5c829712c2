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

    static SoundMix source = null!;
    static float[] samples = [];
    static SDL_AudioStream* stream;

    /// <summary>Plays what the mix gives. Without a device that is said once, and the game goes on in silence.</summary>
    public static void Open(SoundMix mix)
    {
        if (stream != null)
            return;
        source = mix;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundUnits.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream == null || !SDL_ResumeAudioStreamDevice(stream))
            Device.Write(LogKind.Warning, $"Nothing will be heard: {SDL_GetError()}");
    }

    public static void Close()
    {
        if (stream == null)
            return;
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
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
        source.Read(samples.AsSpan(0, count));
        fixed (float* first = samples)
            SDL_PutAudioStreamData(into, (nint)first, count * sizeof(float));
    }
}
