namespace Vorrak;

/// <summary>
/// What battle this is. Whoever leads into one makes it and hands it to <see cref="App.Enter"/>; from there it goes along into the battle's view. A battle
/// that never comes takes it away with it, so nothing is left for the next one.
/// </summary>
public sealed record BattleKind
{
    /// <summary>No server takes part: the opponent is a bot on this machine, or there is a record to play back.</summary>
    public bool IsOffline { get; init; }

    /// <summary>What is played back, when the battle has been fought before.</summary>
    public SyncData.Replay? Replay { get; init; }

    /// <summary>Against a friend.</summary>
    public bool IsFriendly { get; init; }

    /// <summary>The player only watches others.</summary>
    public bool IsWatched { get; init; }

    /// <summary>The program was started while the battle went on.</summary>
    public bool IsRejoined { get; init; }

    /// <summary>The code of the lesson; 0 for none.</summary>
    public int Lesson { get; init; }

    /// <summary>Chooses the bot's deck, the order of the cards and the bot's whims.</summary>
    public Random Chance { get; init; } = Random.Shared;

    /// <summary>A pass of the benchmark.</summary>
    public bool IsMeasured { get; init; }

    /// <summary>Nobody plays: it notes what everybody needs.</summary>
    public PrewarmRun? Recorder { get; init; }

    /// <summary>The bot's deck, and how it judges its cards, unless chance and the usual tables are to say.</summary>
    public List<BotCardsDecks.BotCard>? BotDeck { get; init; }
    public Dictionary<int, CardAiData>? BotJudgement { get; init; }

    public BotTest BotTest { get; init; }
    public bool SimulatesLags { get; init; }

    /// <summary>The player reads how it has ended before he goes on.</summary>
    public bool HasResult { get; init; } = true;

    // What Complete finds out

    /// <summary>The player's first battle.</summary>
    public bool IsTutorial { get; private init; }

    /// <summary>The function of the rules to play by; empty for the usual ones.</summary>
    public string Mode { get; private init; } = "";

    public bool Cheats { get; private init; }
    public bool HasNoPhysics { get; private init; }
    public bool HasTournamentLevels { get; private init; }
    public bool PlaysForRed { get; private init; }
    public bool MirrorsDeploy { get; private init; }
    public bool ShowsResultAtOnce { get; private init; }

    // What follows

    /// <summary>A server sets the pace.</summary>
    public bool IsOnline => !IsOffline && Replay == null;

    /// <summary>Neither a server nor a record provides it.</summary>
    public bool IsLocal => IsOffline && Replay == null;

    /// <summary>The opponent is a bot on this machine.</summary>
    public bool HasBot => IsLocal && Recorder == null;

    /// <summary>Lights or time decide it.</summary>
    public bool HasEnd => Recorder == null;

    /// <summary>Adds what nobody needs to say: the player's world knows his first battle, and testers have switches that hold for all of theirs.</summary>
    public BattleKind Complete()
    {
        var kind = this with { IsTutorial = !LibModel.Instance.TutorialCompleted() };
        // A server that looks at a battle again knows nothing of a tester's switches.
        if (!HasBot)
            return kind;
        kind = kind with { BotJudgement = BotJudgement ?? DebugTool.ReloadedAi ?? GeneralJudgement() };
        return kind.IsTutorial || Lesson > 0 ? kind with { BotTest = BotTest.None } : kind with
        {
            Mode = DebugTool.SELECTED_DEBUG_OFFLINE_MODE,
            Cheats = DebugTool.CheatMode,
            HasNoPhysics = DebugTool.DisablePhysics,
            HasTournamentLevels = DebugTool.TournamentMode,
            PlaysForRed = DebugTool.PlayForRed,
            MirrorsDeploy = DebugTool.MirrorDeploy,
            ShowsResultAtOnce = DebugTool.ShowFormBattleResultOnBattleStart,
        };
    }

    static Dictionary<int, CardAiData>? GeneralJudgement()
    {
        if (!DebugTool.AlwaysUseGenericAi)
            return null;
        wzLog.Warn("CardAi / LoadDeckAiFromResources", "DebugTool.AlwaysUseGenericAi is set - force generic ai load");
        return CardAiTables.General;
    }
}
