namespace Vantorel;

/// <summary>Battles as players see them again. With other numbers than they were fought with they would go another way, so nobody can play them then.</summary>
/// <param name="content">The digest of the present numbers.</param>
sealed class ShownBattles(BattleRows rows, Accounts accounts, string content)
{
    /// <summary>Machines play back nothing of a battle with this version of the rules.</summary>
    const int NotPlayable = 0;

    const int MostWritten = 500;

    // By their battles. To write one takes longer than to answer somebody, and whoever comes into a room gets all that were shared there last.
    readonly Dictionary<int, ((string? Blue, string? Red) Names, JsonText Replay)> written = [];

    public BattleRecord? Find(string ident, Account asking) => rows.FindIdent(ident, asking);

    /// <summary>It can be fought again with the same end.</summary>
    public bool IsPlayable(BattleRecord battle) => battle.Content == content;

    public SyncData.Replay Make(BattleRecord battle, string ident) => Prepare(battle, ident)();

    /// <summary>Looks up what only the store knows. The rest takes longer, and any thread may do it.</summary>
    public Func<SyncData.Replay> Prepare(BattleRecord battle, string ident)
    {
        var names = NamesOf(battle);
        return () =>
        {
            var options = OptionsOf(battle, names);
            return new()
            {
                battle_id = battle.Id,
                created_at = battle.Began,
                battle_type = options.battle_type,
                battle_options = options,
                action_log = Json.Parse<List<BattleActionStruct>>(battle.Commands),
                total_battle_length = battle.Length,
                synced_battle_length = battle.Ticks,
                tick = battle.TickLength,
                ident = ident,
                blue_stars = battle.Blue.Stars,
                red_stars = battle.Red.Stars,
                blue_fame = options.blue.fame,
                red_fame = options.red.fame,
                blue_name = options.blue.name,
                red_name = options.red.name,
                blue_squad_id = options.blue.squad?.id ?? 0,
                red_squad_id = options.red.squad?.id ?? 0,
            };
        };
    }

    /// <summary>Adds to a line of a chat what there is to know of its battle: a challenge has none yet, and a replay only when it is over.</summary>
    public void Complete(JsonMap line, int number)
    {
        if (rows.Find(number) is not { } battle)
            return;
        if (line.Get("tp", 0) == (int)ChatMessageMode.ShareReplayMessage)
            line["ShareReplayData"] = Write(battle);
        else
            line["msg_data"] = new SyncData.ChatMessage.MessageData
            {
                battle_id = number,
                msg_state = battle.IsOver ? SyncData.ChatMessage.FriendlyBattleState.ENDED : SyncData.ChatMessage.FriendlyBattleState.STARTED,
                data = new() { battle_options = Crews.WithoutSecrets(OptionsOf(battle, NamesOf(battle))) },
                ident = battle.IsOver && IsPlayable(battle) ? battle.IdentOfRoom : null,
            };
    }

    JsonText Write(BattleRecord battle)
    {
        var names = NamesOf(battle);
        if (written.TryGetValue(battle.Id, out var known) && known.Names == names)
            return known.Replay;
        if (written.Count == MostWritten)
            written.Clear();
        var replay = new JsonText(Json.Write(Make(battle, battle.IdentOfRoom)));
        written[battle.Id] = (names, replay);
        return replay;
    }

    // People can change their names since.
    (string? Blue, string? Red) NamesOf(BattleRecord battle) => (accounts.NameOf(battle.Blue.Account), accounts.NameOf(battle.Red.Account));

    BattleOptions OptionsOf(BattleRecord battle, (string? Blue, string? Red) names)
    {
        var options = Json.Parse<BattleOptions>(battle.Options);
        options.blue.name = names.Blue ?? options.blue.name;
        options.red.name = names.Red ?? options.red.name;
        if (!IsPlayable(battle))
            options.blue.ai_version = options.red.ai_version = NotPlayable;
        return options;
    }
}
