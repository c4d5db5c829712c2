namespace Vantorel;

/// <summary>Plays what the interface sounds like.</summary>
public static class GuiSoundController
{
    public static void PlaySound(SoundTags tag)
    {
        if (tag != SoundTags.None)
            wzLog.InfoOnce(nameof(GuiSoundController), "There are no interface sounds yet.");
    }
}
