namespace Vantorel;

/// <summary>
/// Questions about the player, so that nobody else writes out paths of the world. Those that concern the current world
/// see what a dry run has written; those about the player's own world do not.
/// </summary>
[Given]
public static class WorldQueries
{
    const string AllDisabledKey = "None";
    public const string LastArenaPreference = "last_arena";

    extension(LibModel model)
    {
        /// <summary>The premium currency.</summary>
        public int VorrakRedmin => model.Get("user", "stats", "redmin");

        public int VorrakMinerals => model.Get("user", "stats", "minerals");
        public int VorrakCoins => model.Get("user", "stats", "coins");
        public int VorrakExp => model.Get("user", "stats", "exp");
        public int VorrakLevel => model.Get("user", "stats", "level");
        public int VorrakFame => model.Get("user", "stats", "fame");

        /// <summary>The arena that the player is in; until the world is there, the one of the last run.</summary>
        public int OurCurrentArena => model.OurWorldLoaded
            ? model.GetFromOurWorldNoDry("user", "stats", "current_arena")
            : model.Rules.Preferences.GetInt(LastArenaPreference);

        public bool TutorialCompleted() => model.Get("user", "tutor", "completed") > 0;

        public int StarsPacksOpened() => model.Get(GlobalConstants.WorldSections.VorrakPacks, GlobalConstants.WorldSections.StarsPackId, "packs_opened");

        /// <summary>Stars collected towards the next star pack.</summary>
        public int GetCurrentStars() =>
            model.GetFromOurWorldNoDry(GlobalConstants.WorldSections.VorrakPacks, GlobalConstants.WorldSections.StarsPackId, "stars");

        /// <summary>An offer of an epic card runs and was not taken yet.</summary>
        public bool HasEpicCardOffer() => model.GetFromEpicCardOffer("till") > model.Rules.ServerTimeSec && model.GetFromEpicCardOffer("bought") < 1;

        /// <summary>There are such offers, none runs, and the pause after the last one is over.</summary>
        public bool CanBeOfferedEpicCard() => model.Rules.Config.Value<JsonMap>("epic_card_offers") != null
            && model.Rules.ServerTimeSec >= Math.Max(model.GetFromEpicCardOffer("till"), model.GetFromEpicCardOffer("next_available"));

        internal int GetFromEpicCardOffer(string name) =>
            model.GetFromOurWorldNoDry(GlobalConstants.WorldSections.VorrakNewCardsOffers, GlobalConstants.WorldSections.VorrakEpicCardsOffers, name);

        public bool IsQuestActive(int id) => model.GetFromOurWorldNoDry("quests", $"{id}", "status") == 1;

        public int GetBuildingsCount(int classId) => model.GetFromOurWorldNoDry("user", "buildings", $"{classId}");

        /// <summary>The item code of the player's level of a class. A class that was never upgraded stands at its first code.</summary>
        public int GetUnitCodeByClass(int unitClass) => FirstCodeIfNone(model.GetFromOurWorldNoDry("user", "upgrades", $"{unitClass}"), unitClass);

        public int GetUnitCodeByClassFromWorld(int unitClass, bool opponentWorld) => opponentWorld
            ? FirstCodeIfNone(model.GetFromOpponentWorldNoDry("user", "upgrades", $"{unitClass}"), unitClass)
            : model.GetUnitCodeByClass(unitClass);

        /// <summary>0 without a command centre; the processor's <see cref="LibProcessor.cc_level"/> counts from 1.</summary>
        public int GetCommandCenterLevel() => model.GetCommandCenter()?.Get("level", 0) ?? 0;

        /// <summary>The configured record of the stage that the player's command centre has reached.</summary>
        public JsonMap? GetCommandCenter() =>
            model.Rules.Config.GetConfigItemByCode(model.GetFromOurWorldNoDry("user", "upgrades", $"{GlobalConstants.ObjectsClassIds.CommandCenter}"));

        public bool CampaignEnabled() => model.Get("user", "disable_campaign", "value") == 0;

        public int GetSendClearOnComplete() => model.Get("user", "replay", "send_clear_on_complete");

        /// <summary>The quest to start, 0 for none.</summary>
        public int ShouldExecuteQuest() => model.Get("user", "execute_quest_on_start", "quest_id");

        public bool ShouldExecuteQuestOnStart() => model.Get("user", "execute_quest_on_start", "dont_exec_on_quest_start") == 0;

        public bool ShowBlurScreenForExecuteQuestOnStart() => model.Get("user", "execute_quest_on_start", "show_blur_screen") == 1;

        public bool ShouldResetCamera() => model.Get("user", "camera", "reset") == 1;

        public bool CameraLock() => model.Get("user", "camera", "lock") == 1;

        public bool DoNotLockGUI() => model.Get("user", "camera", "do_not_lock_gui") == 1;

        public int ShowCutScene() => model.Get("user", "show_cut_scene", "value");

        public bool CutSceneInBuilder() => model.Get("user", "show_cut_scene", "not_builder") == 0;

        /// <summary>Where the tutorial wants a building; the origin when it wants none.</summary>
        public (int X, int Y) GetBuildPosition() => model.Get("user", "allowed_action", "cmd_build") == 0
            ? (0, 0)
            : (model.Get("user", "allowed_action", "x"), model.Get("user", "allowed_action", "y"));

        /// <summary>The one command that the tutorial allows, with the parameters that it must carry; null without a restriction.</summary>
        public JsonMap? GetAllowedAction() => model.world?.Map("user")?.Map("allowed_action");

        public bool CategoryEnabled(string shopCategory) => IsSwitchedOn(model, "shop_categories_enabled", shopCategory);

        public bool ItemEnabled(string itemCode) => IsSwitchedOn(model, "shop_items_enabled", itemCode);

        /// <summary>The codes of the cockpit skins that the player owns.</summary>
        public List<string> GetAvailableSkinsFromConfig()
        {
            var skins = new List<string>();
            if (model.Rules.Config.Value<JsonMap>("skins") is { } configured)
                foreach (var code in OwnedSkins(model))
                    if (configured.ContainsKey(code))
                        skins.Add(code);
            return skins;
        }

        /// <summary>Dresses the lobby's cockpit: first all skins off, then those on that the player owns and wants to see.</summary>
        public void RefreshSkins()
        {
            if (model.Rules.Config.Value<JsonMap>("skins") is not { } configured)
                return;
            var screens = model.Rules.Screens;
            foreach (var (code, skin) in configured)
                if (skin is JsonMap map)
                    screens.SetSkin(int.Parse(code), false, null, map.Get("place", 0));
            foreach (var code in model.our_world?.Map("skins")?.Keys ?? Enumerable.Empty<string>())
                if (configured.Map(code) is { } skin)
                    screens.SetSkin(int.Parse(code), IsOwned(model, code) && screens.IsSkinEnabled(code), skin.Get("prefab", ""), skin.Get("place", 0));
        }
    }

    static int FirstCodeIfNone(int code, int unitClass) => code == 0 ? unitClass + 1 : code;

    // No map of switches means that everything is on; an empty one switches everything off.
    static bool IsSwitchedOn(LibModel model, string switches, string key) =>
        model.world?.Map("user")?.Map(switches) is not { } map || (!map.ContainsKey(AllDisabledKey) && map.ContainsKey(key));

    static bool IsOwned(LibModel model, string code) => model.GetFromOurWorldNoDry("skins", code, "available") >= 1;

    static IEnumerable<string> OwnedSkins(LibModel model) =>
        (model.our_world?.Map("skins")?.Keys ?? Enumerable.Empty<string>()).Where(code => IsOwned(model, code));
}
