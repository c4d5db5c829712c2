namespace Vorrak;

/// <summary>Describes a battle against a bot as a server would: the player's active deck against a deck of the bots of his arena.</summary>
static class OfflineBattle
{
    const int WinFame = 30;

    public static onBattleChangedStruct CreateBattleOptionsForOfflineMode(BattleKind kind)
    {
        var player = OurData();
        var bot = kind.MirrorsDeploy ? player : SetBotDeck(player, kind);
        (bot.name, bot.display_name, bot.squad) = (RivalOf(kind.Lesson), "", null);
        // The order in which each deck is dealt
        (player.seed, bot.seed) = (NewSeed(kind.Chance), NewSeed(kind.Chance));
        var arena = LibModel.Instance.OurCurrentArena;
        return new()
        {
            status = EBattleStatus.BATTLE_STARTED,
            battle_options = kind.PlaysForRed ? new() { red = player, blue = bot, arena = arena } : new() { red = bot, blue = player, arena = arena },
        };
    }

    /// <summary>The same player with a deck that bots of his arena play.</summary>
    public static PlayerBattleData SetBotDeck(PlayerBattleData data, BattleKind kind)
    {
        if (kind.BotDeck != null)
            wzLog.Warn(nameof(BattleProcessor), "Using predefined bot deck");
        data.SetDeck(BotCardsDecks.ToCardData(kind.BotDeck ?? BotCardsDecks.GetRandomForLevel(data.arena, kind.Chance)));
        data.SetHero(BotCardsDecks.GetHeroForLevel(data.arena));
        return data;
    }

    // A Lesson is fought against whoever is at home where it opens.
    static string RivalOf(int lesson)
    {
        var config = RulesContext.Client.Config;
        return lesson > 0 && config.Value<string>("vorrak_arenas", $"{config.GetLesson(lesson)?.Get("min_arena", 0)}", "Rival") is { } rival
            ? rival + SyncData.SquadInfo.BotsEnding
            : GlobalConstants.TutorialStrings.TutorialDefaultOpponentName;
    }

    static PlayerBattleData OurData()
    {
        var (model, cards, user) = (LibModel.Instance, PlayerCards.Instance, UserInfo.Instance);
        var data = new PlayerBattleData
        {
            player_lvl = Math.Max(1, model.Ours.Level),
            arena = model.OurCurrentArena,
            fame = model.Ours.Fame,
            name = user.userName,
            display_name = user.displayName,
            xbox_id = user.xboxId,
            win_fame = WinFame,
            ai_version = PlayerBattleData.NewestRules,
            squad = model.Squad.OurSquadBasicInfo,
        };
        foreach (var (position, code) in PresetManager.Instance.GetActiveDeckNew())
            data.SetCard(DeckSlots.SlotNamed(position), code, cards.GetCardLevelFromOurWorld(code));
        return data;
    }

    static int NewSeed(Random chance) => chance.Next(1, int.MaxValue);
}
