namespace Vantorel;

/// <summary>
/// What the server's answers have left beside the world: the session, the opponent, the replay on show, remote configuration.
/// The application fills it after each answer; requests and screens read it.
/// </summary>
[Given]
public sealed class SessionFacts(RulesContext rules)
{
    public const string NEW_SESSION_ID = "new_session";

    /// <summary>The session of a battle that is only checked.</summary>
    public const string BATTLE_SESSION_ID = "battle";

    public string? SessionId { get; set; }
    public string? SessionToken { get; set; }
    public string? uid_token { get; set; }
    public long DownloadTime { get; set; }
    public bool CanChangeName { get; set; }
    public string? LastPaymentTransactionId { get; set; }

    /// <summary>The password for the real-time server.</summary>
    public string? SFLoginPassword { get; set; }

    /// <summary>The next request carries commands that were saved.</summary>
    public bool SavedCommands { get; set; }

    /// <summary>The next request for the world asks for the whole squad too.</summary>
    public bool RequestSquadInfo { get; set; }

    public bool ReceivedSquadInfo { get; set; }

    public string? OpponentUid { get; set; }
    public bool OpponentIsBot { get; set; }
    public bool IsSquadWarOpponent { get; set; }
    public bool IsSquadWarVisit { get; set; }
    public int OpponentWorldId { get; set; }
    public int OpponentWorldIdFromLastResponseWithOpponent { get; set; }
    public double OpponentWorldCreatedAt { get; set; }
    public int RevengeId { get; set; }
    public int RevengeDay { get; set; }

    public int BattleId { get; set; }
    public string? BattleUid { get; set; }
    public bool DemoBattle { get; set; }
    public bool CampaignDefence { get; set; }
    public bool NeedBattleAction { get; set; }
    public int AsteroidId { get; set; }
    public int MissionCode { get; set; }

    public bool StreamingDefence { get; set; }
    public bool StreamingDefenceSW { get; set; }
    public bool IsStreamingDefence => StreamingDefence || StreamingDefenceSW;

    public int ReplayId { get; set; }
    public string? ReplayIdent { get; set; }
    public bool HasReplay { get; set; }
    public int ReplayLength { get; set; }
    public int ReplayDay { get; set; }
    public int ReplayAIVersion { get; set; }
    public int ReplayFixedCollect { get; set; }
    public Dictionary<string, SyncData.DeployAction[]>? DeployedUnits { get; set; }
    public string? BattleLog { get; set; }
    public bool FullLog { get; set; }
    public Dictionary<string, Waypoint>? CameraWaypoints { get; set; }
    public Dictionary<string, int>? ReplayAttackInfo { get; set; }
    public Dictionary<string, int>? ReplayLostUnits { get; set; }
    public int ReplayDamagePercent { get; set; }
    public int ReplayEarnedStars { get; set; }
    public CrystalType ReplayEarnedCrystal { get; set; }
    public int ReplayMinerals { get; set; }
    public int ReplayUranium { get; set; }
    public int ReplayGoldOre { get; set; }
    public int ReplayEarnedMinerals { get; set; }
    public int ReplayEarnedUranium { get; set; }
    public int ReplayEarnedGoldOre { get; set; }

    public string? ReplayAttackerName { get; set; }
    public int ReplayAttackerLevel { get; set; }
    public int ReplayAttackerCCLevel { get; set; }
    public int ReplayAttackerEarnedFame { get; set; }
    public int ReplayAttackerFameBeforeBattle { get; set; }
    public JsonMap? ReplayAttackerStats { get; set; }
    public string? ReplayAttackerSquadName { get; set; }
    public SyncData.Badge? ReplayAttackerSquadBadge { get; set; }
    public int ReplayAttackerSquadLevel { get; set; }

    public string? ReplayDefenderName { get; set; }
    public int ReplayDefenderLevel { get; set; }
    public int ReplayDefenderEarnedFame { get; set; }
    public int ReplayDefenderFameBeforeBattle { get; set; }
    public string? ReplayDefenderSquadName { get; set; }
    public SyncData.Badge? ReplayDefenderSquadBadge { get; set; }
    public int ReplayDefenderSquadLevel { get; set; }

    /// <summary>Values that the server can change without a new configuration.</summary>
    public Dictionary<string, string>? RemoteConfig { get; set; }

    /// <summary>The same as they came: others can be merged into the first ones.</summary>
    public IReadOnlyDictionary<string, string>? RemoteConfigOfServer { get; private set; }

    /// <param name="values">Null when an answer brings none: the old ones hold.</param>
    public void TakeRemoteConfig(Dictionary<string, string>? values)
    {
        if (values != null)
            (RemoteConfig, RemoteConfigOfServer) = (values, new Dictionary<string, string>(values));
    }

    /// <summary>What the running command has read of them; it travels to the server, which then decides with the same values.</summary>
    public Dictionary<string, string?> RemoteConfigReadCache { get; } = [];

    public string? ReadKeyFromRemoteConfig(string key)
    {
        if (!RemoteConfigReadCache.TryGetValue(key, out var value))
            RemoteConfigReadCache[key] = value = RemoteConfig?.GetValueOrDefault(key);
        return value;
    }

    public void RemoteConfigCacheClear() => RemoteConfigReadCache.Clear();

    [Given] public void ClearStreamingDefenceSWData() => StreamingDefenceSW = false;

    [Given] public void ClearStreamingData() => StreamingDefenceSW = StreamingDefence = false;

    /// <summary>Begins a session: what was known of squads, and of attacks if asked, is asked for again.</summary>
    public void ResetSessionIdToNewSession(bool sendLogin, bool needResetAttacks)
    {
        rules.Application.ClearInvitations();
        if (needResetAttacks)
            rules.Model.Squad.ResetAttacks();
        rules.Model.Squad.ResetOurSquadInfo();
        rules.Model.Squad.ResetSquadsFindToJoinResults();
        SessionId = NEW_SESSION_ID;
        SessionToken = rules.Application.DeviceId;
        if (sendLogin)
            rules.Statistics.sendLogin();
    }
}
