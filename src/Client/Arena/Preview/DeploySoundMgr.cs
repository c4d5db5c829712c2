using System.Numerics;

namespace Vorrak;

/// <summary>
/// Lets a card be heard where it comes into play. Its sound has the card's own name, "StrongTea_deploy", or that of the body that it
/// brings: "Deckhand_deploy" for the Deckhands. With "_voise" behind it, it is what the player hears of his own crew, who call out.
/// </summary>
public sealed class DeploySoundMgr : SubsystemMgrBase<DeploySoundMgr>
{
    readonly Dictionary<int, (string? Plain, string? Voiced)> names = [];

    /// <summary>Plays the cards of one side of a battle from now on.</summary>
    /// <param name="withVoices">It is the player's own.</param>
    public void Follow(CardDeployManager cards, bool withVoices) =>
        cards.Deploying += (code, place) => PlaySoundAtPositionByCode(code, withVoices, MovingState.GetConvertedVectorFromInt2(place));

    /// <summary>Null for a card without a sound.</summary>
    public string? GetDeploySoundName(int in_cardCode, bool in_tryPlayVoiseVariant)
    {
        if (!names.TryGetValue(in_cardCode, out var name))
            names[in_cardCode] = name = Find(in_cardCode);
        return in_tryPlayVoiseVariant ? name.Voiced : name.Plain;
    }

    public void PlaySoundAtPositionByCode(int in_cardCode, bool in_tryPlayVoiseVariant, Vector3 in_position)
    {
        if (GetDeploySoundName(in_cardCode, in_tryPlayVoiseVariant) is { } name)
            WzAudioManager.get.PlaySoundAtPoint(name, in_position);
    }

    static (string? Plain, string? Voiced) Find(int cardCode)
    {
        var config = RulesContext.Client.Config;
        var plain = config.Cards.GetCardItem(cardCode, 1) is not { } card ? null
            : DeployOf(card.Name) ?? DeployOf(config.GetVorrakActor($"{card.ActorCode}")?.Get("Name", "") ?? "");
        return (plain, plain == null ? null : Existing(plain + ArenaDeploySoundHolder.VOICE_SUFIX) ?? plain);
    }

    static string? DeployOf(string owner) => Existing(ArenaDeploySoundHolder.FormatName(owner) + "_deploy");
    static string? Existing(string sound) => WzAudioManager.get.SoundExists(sound) ? sound : null;
}
