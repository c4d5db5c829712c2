namespace Vantorel;

/// <summary>Whether something that the server sends only when asked has come.</summary>
public enum LoadingStateEnum
{
    EMPTY = 0,
    LOADING = 1,
    LOADED = 2,
}

/// <summary>What the server's answers have told about squads and attacks, so that screens need not ask again.</summary>
[Given]
public sealed class SquadCache(RulesContext rules)
{
    /// <summary>The player's squad; 0 without one.</summary>
    public int squadId { get; set; }

    public bool IsInSquad => squadId != 0;

    public SyncData.SquadBasicInfo? OurSquadBasicInfo { get; set; }

    /// <summary>The server has told of a change in our squad, and nobody has asked for it yet.</summary>
    public bool HasChanged { get; set; }

    /// <summary>Everything about our squad, its members included. It corrects the basic record.</summary>
    public SyncData.SquadInfo? OurSquadInfo
    {
        get;
        set
        {
            field = value;
            OurSquadInfoLoadingState = value == null ? LoadingStateEnum.EMPTY : LoadingStateEnum.LOADED;
            OurSquadMemberNamesToDisplayNames.Clear();
            if (value != null)
            {
                wzLog.Debug(this, "Our squad info has been loaded");
                RefreshBasicInfo(value);
                foreach (var member in value.members ?? [])
                    OurSquadMemberNamesToDisplayNames[member.name ?? ""] = member.display_name;
            }
            SquadInfoChanged?.Invoke();
        }
    }

    public Dictionary<string, string?> OurSquadMemberNamesToDisplayNames { get; } = [];

    public event Action? SquadInfoChanged;

    /// <summary>The squads of the last answer that carried any, by their ids.</summary>
    public Dictionary<string, SyncData.SquadInfo>? Squads { get; set; }

    public SyncData.SquadInfo[]? SquadSearchResults
    {
        get;
        set => SquadsSearchLoadingState = StateAfter(SquadsSearchLoadingState, field = value, "SquadSearchResults has been loaded");
    }

    /// <summary>Squads that the player might join.</summary>
    public SyncData.SquadInfo[]? SquadSearchResultsRandom
    {
        get;
        set => SquadsSearchRandomLoadingState = StateAfter(SquadsSearchRandomLoadingState, field = value, "SquadSearchResultsRandom has been loaded");
    }

    /// <summary>Attacks on the player.</summary>
    public SyncData.Attack[]? Attacks
    {
        get;
        set => AttacksLoadingState = StateAfter(AttacksLoadingState, field = value, "Attacks has been loaded");
    }

    public SyncData.Attack[]? AttacksByUs
    {
        get;
        set
        {
            AttacksByUsLoadingState = StateAfter(AttacksByUsLoadingState, field = value, "Attacks by Us have been loaded");
            foreach (var attack in value ?? [])
                attack.attacks_by_us = true;
        }
    }

    public LoadingStateEnum OurSquadInfoLoadingState { get; set; }
    public LoadingStateEnum SquadsSearchLoadingState { get; set; }
    public LoadingStateEnum SquadsSearchRandomLoadingState { get; set; }
    public LoadingStateEnum AttacksLoadingState { get; set; }
    public LoadingStateEnum AttacksByUsLoadingState { get; set; }

    public void ResetOurSquadInfo()
    {
        OurSquadBasicInfo = null;
        ResetOurSquadDetailedInfo();
    }

    public void ResetOurSquadDetailedInfo() => OurSquadInfo = null;

    public void ResetSquadsInfo() => Squads = null;

    public void ResetSquadsSearchResults()
    {
        SquadsSearchLoadingState = LoadingStateEnum.EMPTY;
        SquadSearchResults = null;
    }

    public void ResetSquadsFindToJoinResults()
    {
        SquadsSearchRandomLoadingState = LoadingStateEnum.EMPTY;
        SquadSearchResultsRandom = null;
    }

    public void ResetAttacks()
    {
        Attacks = null;
        AttacksLoadingState = LoadingStateEnum.EMPTY;
        ResetByUsAttacks();
    }

    public void ResetByUsAttacks()
    {
        AttacksByUsLoadingState = LoadingStateEnum.EMPTY;
        AttacksByUs = null;
    }

    /// <summary>A stranger counts as a recruit.</summary>
    public SquadMemberRole GetSquadMemberRole(string name) => (SquadMemberRole)(Member(name)?.type ?? (int)SquadMemberRole.recruit);

    public bool IsSquadMemberOnline(string name) => Member(name)?.online_status ?? false;

    /// <param name="our">Looks among our own fighters, not the enemy's.</param>
    public SyncData.SquadWarMember? GetSquadWarMemberData(string uid, bool our = true) =>
        (our ? OurSquadInfo?.squad_war : OurSquadInfo?.squad_war_enemy)?.FirstOrDefault(m => m.uid == uid);

    public SyncData.SquadWarMember? GetOurSquadWarMemberData() =>
        rules.User.uniqueIdentifier is { } uid ? GetSquadWarMemberData(uid) : null;

    public SyncData.SquadWarState GetWarState() => OurSquadBasicInfo?.squad_war_state ?? SyncData.SquadWarState.none;

    /// <summary>How many newcomers wait for the player, who must be of a rank that may take them in.</summary>
    public int GetNewApprenticesCount() =>
        !IsInSquad || OurSquadBasicInfo is not { role: (int)SquadMemberRole.commander or (int)SquadMemberRole.sergeant } basic ? 0
        : OurSquadInfo is { } squad ? squad.members?.Count(m => m.type == (int)SquadMemberRole.apprentice) ?? 0
        : basic.apprentices_counter;

    public SyncData.Badge GetBadgeForSquadBuilding() => DefaultBadge();

    public SyncData.Badge GetAttakerSquadBadge() => rules.Application.AppState switch
    {
        AppState.VorrakBattle => OurSquadBasicInfo?.badge,
        AppState.VorrakReplay => rules.Model.Session.ReplayAttackerSquadBadge,
        _ => null,
    } ?? DefaultBadge();

    public SyncData.Badge GetDefenderSquadBadge() => rules.Application.AppState switch
    {
        AppState.VorrakBattle => rules.User.visitSquadBadge,
        AppState.VorrakReplay => rules.Model.Session.ReplayDefenderSquadBadge,
        _ => null,
    } ?? DefaultBadge();

    /// <summary>Wars are numbered; 0 before the first.</summary>
    public int GetLastSquadWarId()
    {
        var last = 0;
        foreach (var id in rules.Model.our_world?.Map(GlobalConstants.WorldSections.MapSquadWar)?.Keys ?? Enumerable.Empty<string>())
            if (int.TryParse(id, out var number))
                last = Math.Max(last, number);
        return last;
    }

    public int GetSquadLevelInModel() => rules.Model.GetFromOurWorldNoDry("user", "squad", "lvl");

    public int GetSquadLevelCodeInModel() => rules.Model.GetFromOurWorldNoDry("user", "squad", "lvl_code");

    /// <summary>When the player may ask the squad for cards again, in server seconds.</summary>
    public int NextDonateRequest() => rules.Model.GetFromOurWorldNoDry("user", "squad", "request_at");

    public int GetCurrentDonatiionDailyLimit() =>
        rules.Config.GetVorrakArena($"{rules.Model.OurCurrentArena}")?.Get("DailyDonationCapacityLimit", 0) ?? 0;

    /// <summary>Whether the player may write to all members of the squad.</summary>
    public bool CommanderSquadMessageAvailable(string player_name) =>
        new SendMessageToSquadAction(rules, "", player_name).TryOut() == "";

    SyncData.Badge DefaultBadge() => SyncData.Badge.GetDefaultBage(rules.Config.Constants);

    SyncData.SquadMember? Member(string name) => OurSquadInfo?.members?.FirstOrDefault(m => m.name == name);

    void RefreshBasicInfo(SyncData.SquadInfo squad)
    {
        if (OurSquadBasicInfo is not { } basic)
            return;
        basic.last_matchmaking_run = squad.last_matchmaking_run;
        basic.squad_war_state = squad.squad_war_state;
        basic.badge = squad.badge;
        basic.lvl = squad.lvl;
        basic.exp = squad.exp;
        basic.role = squad.members?.FirstOrDefault(m => rules.User.CheckOurNameOrUid(m.name))?.type ?? (int)SquadMemberRole.recruit;
        if (squad.members is { Length: > 0 })
            squad.RefreshOnlines(rules);
    }

    // Nothing is no answer: whoever waits goes on waiting.
    LoadingStateEnum StateAfter(LoadingStateEnum before, object? answer, string message)
    {
        if (answer == null)
            return before;
        wzLog.Debug(this, message);
        return LoadingStateEnum.LOADED;
    }
}
