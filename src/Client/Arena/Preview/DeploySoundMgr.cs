using System.Numerics;

namespace Vorrak;

/// <summary>
/// Lets a card be heard where it comes into play. Its sound has the card's own name, "StrongTea_deploy", or that of the body that it
/// brings: "Deckhand_deploy" for the Deckhands.
/// </summary>
public sealed class DeploySoundMgr : SubsystemMgrBase<DeploySoundMgr>
{
    readonly Dictionary<int, string?> names = [];

    /// <summary>Plays the cards of one side of a battle from now on.</summary>
    public void Follow(CardDeployManager cards) =>
        cards.Deploying += (code, place) => PlaySoundAtPositionByCode(code, MovingState.GetConvertedVectorFromInt2(place));

    /// <summary>Null for a card without a sound.</summary>
    public string? GetDeploySoundName(int in_cardCode)
    {
        if (!names.TryGetValue(in_cardCode, out var name))
            names[in_cardCode] = name = Find(in_cardCode);
        return name;
    }

    public void PlaySoundAtPositionByCode(int in_cardCode, Vector3 in_position)
    {
        if (GetDeploySoundName(in_cardCode) is { } name)
            WzAudioManager.get.PlaySoundAtPoint(name, in_position);
    }

    static string? Find(int cardCode)
    {
        var config = RulesContext.Client.Config;
        return config.Cards.GetCardItem(cardCode, 1) is not { } card ? null
            : Existing(card.Name) ?? Existing(config.GetVorrakActor($"{card.ActorCode}")?.Get("Name", "") ?? "");
    }

    static string? Existing(string owner) =>
        ArenaDeploySoundHolder.FormatName(owner) + "_deploy" is var name && WzAudioManager.get.SoundExists(name) ? name : null;
}
