using Vorrak;

namespace Vantorel;

/// <summary>Finds configured records by code and by rule. They are the stored ones: read them, never change them.</summary>
[Given]
public static class ConfigQueries
{
    extension(Config config)
    {
        public JsonMap? GetConfigItemByCode(string code) => config.Value<JsonMap>("items", code);
        public JsonMap? GetConfigItemByCode(int code) => config.GetConfigItemByCode($"{code}");
        public JsonMap? GetConfigUnitByCode(int code) => config.Value<JsonMap>("units", $"{code}");
        public JsonMap? GetConfigHeroByCode(int code) => config.Value<JsonMap>("heroes", $"{code}");
        public JsonMap? GetConfigQuestByCode(int code) => config.Value<JsonMap>("quests", $"{code}");
        public JsonMap? GetConfigLeaderboardByName(string name) => config.Value<JsonMap>("leaderboards", name);
        public JsonMap? GetConfigUrlsByName(string name) => config.Value<JsonMap>("urls", name);
        public JsonMap? GetConfigSquadLevels() => config.Value<JsonMap>("squad_levels");
        public JsonMap? GetConfigSquadLevelByCode(int code) => config.Value<JsonMap>("squad_levels", $"{code}");
        public JsonMap? GetConfigConstantByCode(string code) => config.Value<JsonMap>("constants", code);
        public JsonMap? GetNewCardOfferConfigByCode(string code) => config.Value<JsonMap>("new_card_offers", code);

        /// <summary>None while the configuration is being put together: half of it may say the opposite of the whole.</summary>
        public JsonMap? GetFeatureByName(string name) => config.ConfigLoaded ? config.Value<JsonMap>("features", name) : null;

        public JsonMap? GetVorrakActor(string code) => config.Value<JsonMap>("vorrak_actors", code);
        public JsonMap? GetVorrakCard(string code) => config.Value<JsonMap>("vorrak_cards", code);
        public JsonMap? GetVorrakArena(string code) => config.Value<JsonMap>("vorrak_arenas", code);
        public JsonMap? GetVorrakRedminItem(string code) => config.Value<JsonMap>("vorrak_spice", code);
        public JsonMap? GetVorrakMineralsItem(string code) => config.Value<JsonMap>("vorrak_minerals", code);
        public JsonMap? GetVorrakCoinsItem(string code) => config.Value<JsonMap>("vorrak_coins", code);
        public JsonMap? GetVorrakPack(string code) => config.Value<JsonMap>("vorrak_packs", code);
        public JsonMap? GetVorrakRarity(string code) => config.Value<JsonMap>("vorrak_rarities", code);
        public JsonMap? GetVorrakExpLevels(int level) => config.Value<JsonMap>("vorrak_exp_levels", $"{level}");
        public JsonMap? GetLessons() => config.Value<JsonMap>("vorrak_lessons");
        public JsonMap? GetLesson(int code) => config.Value<JsonMap>("vorrak_lessons", $"{code}");

        /// <summary>The source text of the configuration's scripts; empty without any.</summary>
        public string GetLuaCode() => config.DirectValue<string>("lua_code") ?? "";

        /// <summary>Whatever has the code: a unit, a hero, a hero's perk or a unit's special.</summary>
        public JsonMap? GetConfigAllUnitsByCode(string code) =>
            config.Value<JsonMap>("units", code) ?? config.Value<JsonMap>("heroes", code)
            ?? config.Value<JsonMap>("heroes_perks", code) ?? config.Value<JsonMap>("units_specials", code);

        public int UnitClassByCode(string code) => config.GetConfigAllUnitsByCode(code)?.Get("class_id", 0) ?? 0;

        /// <summary>The arenas in their order, up to the last one of the chain.</summary>
        public List<int> GetArenasCodes()
        {
            var codes = new List<int>();
            foreach (var (code, next) in Arenas(config))
            {
                if (code == 0)
                    continue;
                codes.Add(code);
                if (code == next)
                    break;
            }
            return codes;
        }

        /// <summary>The arena that leads to itself.</summary>
        public int GetLastArenaCode()
        {
            foreach (var (code, next) in Arenas(config))
                if (code == next)
                    return code;
            return 0;
        }

        /// <summary>The packs that an arena's page shows.</summary>
        public JsonMap GetVorrakPacksForArena(string code)
        {
            var packs = new JsonMap();
            foreach (var (key, record) in config.Value<JsonMap>("vorrak_packs") ?? [])
                if (record is JsonMap pack && StringUtils.TextForm(pack.GetValueOrDefault("Arena")) == code && pack.Get("InArenaInfo", false))
                    packs.Add(key, pack);
            return packs;
        }

        /// <summary>The crate that a crate of one arena is a variant of; itself when it is none, 0 when there is no such crate.</summary>
        public int GetBasePackCode(int code) =>
            config.GetVorrakPack($"{code}") is not { } pack ? 0 : pack.Get("BaseChest", 0) is >= 1 and var baseCode ? baseCode : code;

        public int GetPackArenaLevel(int code) => config.GetVorrakPack($"{code}")?.Get("Arena", 0) ?? 0;

        /// <summary>An arena's variant of a crate; 0 when it has none.</summary>
        public int GetVorrakPackForArena(int arena, int basePackCode)
        {
            var wanted = config.GetBasePackCode(basePackCode);
            foreach (var (_, record) in config.Value<JsonMap>("vorrak_packs") ?? [])
                if (record is JsonMap pack && pack.Get("Arena", 0) == arena && pack.Get("BaseChest", 0) == wanted)
                    return pack.Get("code", 0);
            return 0;
        }

        /// <summary>The record of a rarity's ladder; null where the ladder has no such level.</summary>
        public JsonMap? GetVorrakRarityByTypeAndLevel(RarityType rarity, int level)
        {
            var name = rarity.ToString();
            foreach (var (_, record) in config.Value<JsonMap>("vorrak_rarities") ?? [])
                if (record is JsonMap map && map.Get("Level", 0) == level && StringUtils.TextForm(map.GetValueOrDefault("Name")) == name)
                    return map;
            return null;
        }

        public T GetReviewOpts<T>(string param, T defaultValue) => (config.Value<JsonMap>("review_opts") ?? []).Get(param, defaultValue);
    }

    static IEnumerable<(int Code, int Next)> Arenas(Config config)
    {
        foreach (var (_, record) in config.Value<JsonMap>("vorrak_arenas") ?? [])
            yield return record is JsonMap arena ? (arena.Get("code", 0), arena.Get("NextArena", 0)) : (0, 0);
    }
}
