namespace Vantorel;

/// <summary>What both machines are told of a battle's two sides. All of it comes from the server's own copies of the worlds.</summary>
sealed class Crews(Config config, SquadRows squads)
{
    readonly JsonMap rules = config.Value<JsonMap>("battle_rules")!;

    public static PlayerBattleData DeckOf(Account account)
    {
        var scan = new ScanAction(account.Rules);
        ScanAction.AddDeckParams(scan);
        return Json.To<PlayerBattleData>(scan.Parameters);
    }

    /// <param name="red">Null for a rival of the arena.</param>
    public BattleOptions Options(Account blue, Account? red, Rivals rivals)
    {
        var rival = red == null ? rivals.For(blue) : default;
        var (ours, theirs) = (Of(blue), red == null ? StandIn(blue, rival) : Of(red));
        return new()
        {
            blue = ours,
            red = theirs,
            battle_type = (int)BattleRoomTypes.vorrak,
            parameters = OptionNotes.For(rival.Restraint),
            arena = Math.Max(ours.arena, theirs.arena),
        };
    }

    /// <summary>The same evening by the rules that a tester wants to try; by the usual ones when there are none of that name.</summary>
    public BattleOptions InMode(in BattleOptions options, string mode) =>
        GameModeSettings.GetGameModeConfigByFunction(config, mode) == null ? options
            : options with { extra = new() { mode = mode }, parameters = NotesOf(mode) };

    /// <summary>An evening that costs nothing and earns nothing. Whoever has challenged the other is the host.</summary>
    /// <param name="mode">The function of a mode in the configuration.</param>
    public BattleOptions Friendly(Account blue, Account red, string mode) => new()
    {
        blue = Of(blue) with { win_fame = 0, lose_fame = 0, bot = blue.Id < 0 },
        red = Of(red) with { win_fame = 0, lose_fame = 0, bot = red.Id < 0 },
        battle_type = (int)BattleRoomTypes.friendly,
        extra = new() { mode = mode },
        parameters = NotesOf(mode),
        arena = blue.Rules.Model.OurCurrentArena,
    };

    /// <summary>What others may know of a battle that goes on: no decks, and nothing that tells the order of the cards.</summary>
    public static BattleOptions WithoutSecrets(in BattleOptions options)
    {
        return new()
        {
            blue = Of(options.blue),
            red = Of(options.red),
            extra = options.extra,
            battle_type = options.battle_type,
            arena = options.arena,
        };

        static PlayerBattleData Of(in PlayerBattleData player) =>
            new() { name = player.name, fame = player.fame, arena = player.arena, player_lvl = player.player_lvl, squad = player.squad, bot = player.bot };
    }

    /// <summary>What a battle moves for somebody; a defeat carries its own minus.</summary>
    public (int Win, int Lose) StakesOf(Account account)
    {
        var arena = account.Rules.Model.OurCurrentArena;
        var record = config.Value<JsonMap>("vorrak_arenas", $"{arena}")!;
        var defeat = arena == 0 ? 0 : rules.Get("DefeatShine", 0);
        // Only from the last arena can anybody fall, so only there is no loss cut short.
        var isLast = record.Get("NextArena", 0) == arena;
        return (rules.Get("VictoryShine", 0), isLast ? -defeat : -Math.Clamp(account.Fame - record.Get("TrophyLimit", 0), 0, defeat));
    }

    // Where nobody's own steps count, lists of replays show none.
    JsonMap? NotesOf(string mode) => GameModeSettings.GetGameModeConfigByFunction(config, mode)!.Get("same_step", false)
        ? new() { [OptionNotes.TournamentMode] = (int)TournamentLevels.fixed_levels }
        : null;

    PlayerBattleData Of(Account account) =>
        WithStakes(DeckOf(account) with
        {
            name = account.Name,
            fame = account.Fame,
            // Machines call the first one the second.
            arena = account.Rules.Model.OurCurrentArena,
            squad = squads.OfMember(account.Id),
        }, account);

    // They stand in as the player's equals, with their own name and Shine.
    PlayerBattleData StandIn(Account player, in Rival rival)
    {
        var (folk, arena) = (rival.Folk, player.Rules.Model.OurCurrentArena);
        var data = WithStakes(new()
        {
            name = folk.Name,
            arena = arena,
            player_lvl = Math.Max(1, player.Rules.Processor.level()),
            fame = folk.Fame,
            squad = squads.OfMember(folk.Id),
            bot = true,
            ai_version = PlayerBattleData.NewestRules,
        }, player);
        data.SetDeck(rival.Deck);
        data.SetHero(BotCardsDecks.GetHeroForLevel(arena));
        return data;
    }

    PlayerBattleData WithStakes(PlayerBattleData data, Account account)
    {
        var (win, lose) = StakesOf(account);
        return data with { seed = Random.Shared.Next(1, int.MaxValue), win_fame = win, lose_fame = lose };
    }
}
