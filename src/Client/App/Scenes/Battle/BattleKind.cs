namespace Vorrak;

/// <summary>
/// What battle this is. Whoever leads into one says so beforehand, each at a door of its own: <see cref="VorrakMapView.OfflineMode"/>, a replay, a lesson, a
/// tester's switch. The view takes it all once, when it is made. Nobody in the battle asks the doors again, which may speak of the next one by then.
/// </summary>
public sealed record BattleKind
{
    /// <summary>No server takes part: the opponent is a bot on this machine, or there is a record to play back.</summary>
    public bool IsOffline { get; init; }

    /// <summary>What is played back, when the battle has been fought before.</summary>
    public SyncData.Replay? Replay { get; init; }

    /// <summary>The player's first battle.</summary>
    public bool IsTutorial { get; init; }

    /// <summary>Against a friend.</summary>
    public bool IsFriendly { get; init; }

    /// <summary>The program was started while the battle went on.</summary>
    public bool IsRejoined { get; init; }

    /// <summary>The code of the lesson; 0 for none.</summary>
    public int Lesson { get; init; }

    /// <summary>Chooses the bot's deck, the order of the cards and the bot's whims.</summary>
    public Random Chance { get; init; } = Random.Shared;

    // What testers have asked for. A server that looks at a battle again knows nothing of it, so most of it holds only where none does.

    /// <summary>The side whose needs are noted, see <see cref="PrewarmRun"/>.</summary>
    public ActorSide? PrewarmSide { get; init; }

    /// <summary>The function of the rules to play by; empty for the usual ones.</summary>
    public string Mode { get; init; } = "";

    public bool Cheats { get; init; }
    public bool HasNoPhysics { get; init; }
    public bool HasTournamentLevels { get; init; }
    public bool PlaysForRed { get; init; }
    public bool MirrorsDeploy { get; init; }
    public bool SimulatesLags { get; init; }
    public bool ShowsResultAtOnce { get; init; }
    public BotTest BotTest { get; init; }
    public List<BotCardsDecks.BotCard>? BotDeck { get; init; }
    public Dictionary<int, CardAiData>? BotJudgement { get; init; }

    /// <summary>A server sets the pace.</summary>
    public bool IsOnline => !IsOffline && Replay == null;

    public bool IsAgainstBot => IsOffline && Replay == null;

    /// <summary>Reads all doors, and closes those that were meant for one battle alone.</summary>
    public static BattleKind Take()
    {
        var kind = new BattleKind
        {
            IsOffline = VorrakMapView.OfflineMode,
            Replay = ReplayHelper.get.ActualReplay,
            IsTutorial = !LibModel.Instance.TutorialCompleted(),
            IsFriendly = MainVorrakTool.FriendlyBattle,
            IsRejoined = VorrakMapView.AlreadyInBattle,
            Chance = OfflineBattle.Chance,
            PrewarmSide = PrewarmDataHelper.instance.PrewarmMode ? PrewarmDataHelper.instance.Side : null,
        };
        ReplayHelper.get.ActualReplay = null;
        VorrakMapView.AlreadyInBattle = false;
        if (!kind.IsAgainstBot)
            return kind;
        kind = kind with
        {
            Lesson = Math.Max(0, AcademyHelper.SelectedLesson),
            BotDeck = DebugTool.BotPredefinedDeck,
            BotJudgement = DebugTool.BotPredefinedAi ?? DebugTool.ReloadedAi ?? GeneralJudgement(),
        };
        if (kind is { IsTutorial: false, Lesson: 0 })
            kind = kind with
            {
                Mode = DebugTool.SELECTED_DEBUG_OFFLINE_MODE,
                Cheats = DebugTool.CheatMode,
                HasNoPhysics = DebugTool.DisablePhysics,
                HasTournamentLevels = DebugTool.TournamentMode,
                PlaysForRed = DebugTool.PlayForRed,
                MirrorsDeploy = DebugTool.MirrorDeploy,
                SimulatesLags = VorrakMapView.SIMULATE_LAGS,
                ShowsResultAtOnce = DebugTool.ShowFormBattleResultOnBattleStart,
                BotTest = DebugTool.BotTest,
            };
        (AcademyHelper.SelectedLesson, DebugTool.BotTest, DebugTool.BotPredefinedDeck, DebugTool.BotPredefinedAi) = (0, BotTest.None, null, null);
        VorrakMapView.SIMULATE_LAGS = false;
        return kind;
    }

    static Dictionary<int, CardAiData>? GeneralJudgement()
    {
        if (!DebugTool.AlwaysUseGenericAi)
            return null;
        wzLog.Warn("CardAi / LoadDeckAiFromResources", "DebugTool.AlwaysUseGenericAi is set - force generic ai load");
        return CardAiTables.General;
    }
}
