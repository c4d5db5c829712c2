namespace Vantorel;

/// <summary>An evening between two of the harbour folk: ordinary, but with everybody's cards and lights on the same step. Nobody watches it live.</summary>
static class FolkEvening
{
    // It is fought a few milliseconds at a time: whoever plays meanwhile must not feel it.
    const int TicksAtOnce = 50;
    static readonly TimeSpan Rest = TimeSpan.FromMilliseconds(4);

    /// <summary>They meet in the host's arena.</summary>
    public static BattleOptions Options(Account host, Account guest, int won, int lost)
    {
        var arena = Math.Max(1, host.Rules.Model.OurCurrentArena);
        return new()
        {
            blue = Of(host),
            red = Of(guest),
            battle_type = (int)BattleRoomTypes.vorrak,
            extra = new() { mode = GameModeSettings.EvenMode },
            // Lists of replays show no steps then.
            parameters = new() { [OptionNotes.TournamentMode] = (int)TournamentLevels.fixed_levels },
            arena = arena,
        };

        PlayerBattleData Of(Account folk) => Crews.DeckOf(folk) with
        {
            name = folk.Name,
            fame = folk.Fame,
            arena = arena,
            seed = Random.Shared.Next(1, int.MaxValue),
            win_fame = won,
            lose_fame = -Math.Min(folk.Fame, lost),
            bot = true,
        };
    }

    /// <summary>Fights it to its end, on any thread.</summary>
    /// <param name="hostArena">Each judges their cards as in their own arena.</param>
    public static BattleRecord Fight(BattleTables tables, BattleRecord evening, int hostArena, int guestArena, CancellationToken closing)
    {
        var battle = new BattleProcessor(new BattleContext(tables));
        battle.TickDone += () =>
        {
            if (battle.AIInst.CurrentTick % TicksAtOnce != 0)
                return;
            closing.ThrowIfCancellationRequested();
            Thread.Sleep(Rest);
        };
        battle.StartBattle(new() { status = EBattleStatus.BATTLE_STARTED, battle_options = Json.Parse<BattleOptions>(evening.Options) });
        battle.ExecuteBotsBattle(Make(ActorSide.b, hostArena), Make(ActorSide.r, guestArena));
        return evening.End(battle.AIInst, battle.BattleManager.ActionsManager.RawActions);

        Bot Make(ActorSide side, int arena)
        {
            var judgement = new CardAi(battle.Context);
            judgement.LoadAndSetCardAiForLevel(arena, 0);
            return new(battle, side, cardAi: judgement) { TakesSecondLane = Random.Shared.Next(2) == 0 };
        }
    }
}
