using Vantorel;
using PackType = Vantorel.VorrakGetPackDataAction.PackType;

namespace Vorrak;

/// <summary>The player's crates: where they stand, what can be done with them, and what they hold.</summary>
public sealed class Packs(RulesContext rules)
{
    const string Section = GlobalConstants.WorldSections.VorrakPacks;

    // The rules answer slowly, and alike until the configuration or the offer changes.
    readonly Dictionary<(int Code, int Arena, PackType PackType, bool EpicOffer), PacksData> answers = [];
    CardTable? answeredFor;

    /// <summary>The crates of the player who sits at this machine.</summary>
    public static Packs Instance => RulesContext.Client.Packs;

    // What is inside.

    /// <summary>What a crate holds at the least; null when the rules have no answer.</summary>
    public PacksData? GetPackData(int code, int arenaLevel, PackType packType)
    {
        if (answeredFor != rules.Config.Cards)
        {
            answers.Clear();
            answeredFor = rules.Config.Cards;
        }
        var key = (code, arenaLevel, packType, rules.Model.HasEpicCardOffer());
        if (!answers.TryGetValue(key, out var data) && Ask(code, arenaLevel, packType) is { } answer)
            answers[key] = data = answer;
        return data;
    }

    public PacksData? GetPackDataByCode(int code) =>
        rules.Config.GetVorrakPack($"{code}") == null ? null : GetPackData(code, rules.Config.GetPackArenaLevel(code), PackType.normal);

    /// <summary>The crate holds the epic card that is on offer now.</summary>
    public bool IsEpicOfferPack(int packCode)
    {
        if (!rules.Model.HasEpicCardOffer())
            return false;
        var offer = rules.Model.GetFromEpicCardOffer("epic_offer_code");
        return rules.Config.Value<JsonMap>("epic_card_offers", $"{offer}") is { } record
            && record.Get("ChestCode", 0) == rules.Config.GetBasePackCode(packCode);
    }

    // Names.

    /// <param name="withArena">Names the arena too, where the crate belongs to one.</param>
    public string GetPackName(int code, bool withArena)
    {
        var name = rules.Application.GetLocalizedL10NInfo($"base_pack_name_{rules.Config.GetBasePackCode(code)}");
        var arena = rules.Config.GetPackArenaLevel(code);
        return withArena && arena != 0 ? string.Format(GlobalConstants.FormPackInfoConstants.TitleFormat, arena + 1, name) : name;
    }

    /// <summary>The name of its model and its picture.</summary>
    public string GetHarvesterCode(int packCode) => $"harvester_{rules.Config.GetBasePackCode(packCode)}";

    // Where the crates stand.

    public int GetPackCode(string packId) => Read(packId, "pack_code");
    public bool AtLeastOneHarvesterExists() => AnyPlace("pack_code");
    public bool AtLeastOneHarvesterIsOpening() => AnyPlace("at");
    public bool AtLeastOneHarvesterUnlocked() => AnyPlace("unlocked");
    public bool AtLeastOneHarvesterDoesNotExist() => GlobalConstants.WorldSections.HarvesterPacksIds.Any(place => GetPackCode(place) == 0);

    /// <summary>What a click on the crate would do.</summary>
    public PackOpenModeType GetPackOpenMode(string packId)
    {
        if (Read(packId, "at") > 0)
            return PackOpenModeType.OpenNow;
        if (Read(packId, "unlocked") > 0)
            return PackOpenModeType.OpenUnlocked;
        var action = new VorrakBeginOpenPackAction(rules, packId);
        action.TryOut();
        return ActionBase.ErrorCode(action.GetFirstError()) == "one pack is opening now"
            ? PackOpenModeType.TryOpenWhileAnotherOpeningError
            : PackOpenModeType.BeginOpen;
    }

    PacksData? Ask(int code, int arena, PackType packType)
    {
        var action = new VorrakGetPackDataAction(rules, code, arena, packType);
        action.AddParameter("check_epic_offer", rules.Model.HasEpicCardOffer());
        if (action.TryOut() != "" || !action.Parameters.TryGetValue("result", out var result) || result is not JsonMap answer)
            return null;
        var rewards = new List<GuaranteedReward>();
        foreach (var (rarity, key) in new[] { (RarityType.Legendary, "min_legendary"), (RarityType.Epic, "min_epic"), (RarityType.Rare, "min_rare") })
            if (answer.Get(key, 0) is > 0 and var count)
                rewards.Add(new(rarity, count));
        return new()
        {
            Code = code,
            Arena = arena,
            PackType = packType,
            TechsCount = answer.Get("techs_count", 0),
            MinMinerals = answer.Get("min_minerals", 0),
            MaxMinerals = answer.Get("max_minerals", 0),
            Rewards = rewards,
        };
    }

    bool AnyPlace(string name) => GlobalConstants.WorldSections.HarvesterPacksIds.Any(place => Read(place, name) >= 1);

    int Read(string packId, string name) => rules.Model.GetFromOurWorldNoDry(Section, packId, name);
}
