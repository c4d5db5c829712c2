namespace Vorrak;

/// <summary>Plays each sound of a card at the press of its button. One that goes on and on ends with the next press.</summary>
public sealed class UISoundBuildCardSoundsContentWidget : UIBase
{
    public List<UISelectableItem> Buttons = [];

    public void RefreshButtons(SoundBuildCardData card)
    {
        StopSounds();
        // What is not loaded can't be heard at the first press.
        foreach (var sound in card.Sounds)
            WzAudioManager.get.PrewarmSound(sound.AudioGroupName);
        for (var i = 0; i < Buttons.Count; i++)
        {
            var (button, sound) = (Buttons[i], i < card.Sounds.Count ? card.Sounds[i] : default);
            (button.Text, button.ContentString, button.ContentBoolean) = (sound.VariationName ?? "", sound.AudioGroupName, false);
            button.SetActive(i < card.Sounds.Count);
        }
    }

    // What the template binds
    public void PlaySoundButtonClicked(UISelectableItem sender)
    {
        var audio = WzAudioManager.get;
        if (sender.ContentString is not { } name || audio.GetAudioGroup(name) is not { } group || !group.FindClip(sender.Text, out _, out var index))
            return;
        if (group.loop && (sender.ContentBoolean = !sender.ContentBoolean) is false)
            audio.StopSound2D(name);
        else
            audio.PlaySound2D(name, index: index);
    }

    public void StopSounds()
    {
        foreach (var button in Buttons)
            if (button.ContentString is { } name)
                WzAudioManager.get.StopSound2D(name);
    }

    protected override void OnDisabled()
    {
        if (WzAudioManager.isInstantinated)
            StopSounds();
    }
}
