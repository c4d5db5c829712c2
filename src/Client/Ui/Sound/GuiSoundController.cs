using Vantorel.Engine;

namespace Vantorel;

/// <summary>Lets the interface be heard without a word from its screens: clicks, switches, windows that open and close.</summary>
public sealed class GuiSoundController : Component
{
    /// <summary>Off while the program is busy with itself and the player only waits.</summary>
    public static bool PlayGuiSounds;

    readonly Subscriptions news = new();

    /// <summary>Plays what belongs to the tag, if the interface may be heard.</summary>
    public static void PlaySound(SoundTags tag)
    {
        if (PlaySounds())
            PlaySoundByTag(tag);
    }

    /// <summary>Plays it even while the interface is silenced.</summary>
    public static void PlaySoundByTag(SoundTags tag)
    {
        if (SoundOf(tag) is { } sound && WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySound2D(sound);
    }

    public static bool PlaySounds() => PlayGuiSounds && WzAudioManager.isInstantinated;

    protected override void OnEnabled()
    {
        news.Add(UIForm.OnFormOpened, OnUIFormOpened);
        news.Add(UIForm.OnFormClosed, OnUIFormClosed);
        news.Add(WZ_Btn.OnBtnClickedSoundSender, OnButtonClicked);
    }

    protected override void OnDisabled() => news.Dispose();

    static string? SoundOf(SoundTags tag) => tag switch
    {
        SoundTags.Button or SoundTags.AutoButton or SoundTags.CheckBox or SoundTags.Icon => AudioConstants.ButtonClick,
        SoundTags.Switcher => AudioConstants.Switcher,
        _ => null,
    };

    static void OnUIFormOpened(UIForm form) => Play(form, AudioConstants.OpenWindow);

    static void OnUIFormClosed(UIForm form) => Play(form, AudioConstants.CloseWindow);

    static void OnButtonClicked(string sound)
    {
        if (PlaySounds())
            WzAudioManager.get.PlaySound2D(sound);
    }

    static void Play(UIForm form, string sound)
    {
        if (form.Sound != SoundTags.None && PlaySounds())
            WzAudioManager.get.PlaySound2D(sound);
    }
}
