namespace Vantorel;

/// <summary>Plays a sound, as loud as if it were right here.</summary>
public sealed class CinematicaPlaySoundEvent : CinematicaEventBase
{
    public string sound_name = "";

    public override void DoEvent() => WzAudioManager.get.PlaySound2D(sound_name);

    protected override void OnCreated() => WzAudioManager.get.PrewarmSound(sound_name);
}
