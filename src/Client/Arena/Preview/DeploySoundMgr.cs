using System.Numerics;

namespace Vorrak;

/// <summary>Lets each card be heard when its actors come. A sound is named after whom the card brings.</summary>
public sealed class DeploySoundMgr : SubsystemMgrBase<DeploySoundMgr>
{
    const string Suffix = "_deploy";

    /// <summary>Empty for an unknown card. There need not be a sound of that name.</summary>
    /// <param name="in_tryPlayVoiseVariant">The variant with a voice, where there is one.</param>
    public string GetDeploySoundName(int in_cardCode, bool in_tryPlayVoiseVariant)
    {
        var config = RulesContext.Client.Config;
        if (config.Cards.GetCardItem(in_cardCode, 1) is not { } card || config.GetVorrakActor(card.ActorCode.ToString()) is not { } actor)
            return "";
        var name = ArenaDeploySoundHolder.FormatName(actor.Get("Name", "")) + Suffix;
        var voice = name + ArenaDeploySoundHolder.VOICE_SUFIX;
        return in_tryPlayVoiseVariant && WzAudioManager.isInstantinated && WzAudioManager.get.AudioGroupExist(voice) ? voice : name;
    }

    public void PlaySoundAtPositionByCode(int in_cardCode, bool in_tryPlayVoiseVariant, Vector3 in_position)
    {
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(GetDeploySoundName(in_cardCode, in_tryPlayVoiseVariant), in_position);
    }
}
