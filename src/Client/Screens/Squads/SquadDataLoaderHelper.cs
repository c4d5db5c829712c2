namespace Vantorel;

/// <summary>
/// Asks the server about squads, for all screens. Who asks while an answer is on its way shares it. The answers lie in <see cref="SquadCache"/>;
/// screens hear of them here.
/// </summary>
public sealed class SquadDataLoaderHelper : ClassSingleton<SquadDataLoaderHelper>
{
    /// <summary>Seconds after which an answer has got lost, and the next screen may ask again.</summary>
    const int Patience = 10;

    /// <summary>Behind everybody else, whatever Shine they have.</summary>
    const int ApprenticePenalty = 16_769_023;

    readonly Dictionary<int, int> waiting = []; // by squads, since when in server seconds

    /// <summary>The player is founding one right now. It ends when they hear that they are aboard, or that the server has refused.</summary>
    public static bool CreatingSquad { get; set; }

    /// <summary>Everything about the player's squad has arrived.</summary>
    public News OurSquadDataLoadingComplete { get; } = new();

    /// <summary>Something about any squad has arrived.</summary>
    public News SquadInfoLoadedCallback { get; } = new();

    public News SquadSearchComplete { get; } = new();

    /// <summary>Squads that the player might join have arrived.</summary>
    public News SquadSearchResultsRandomComplete { get; } = new();

    /// <summary>How questions leave.</summary>
    internal Action<ActionBase> Ask { get; set; } = static question => question.Enqueue();

    static RulesContext Rules => RulesContext.Client;
    static SquadCache Squad => Rules.Model.Squad;

    /// <summary>Asks for a squad with its members. What is known of the player's own squad is told at once, before this returns.</summary>
    /// <param name="force">Asks in any case.</param>
    /// <param name="our">The player's own squad, whichever that is.</param>
    public void GetSquadInfo(int squad_id, bool force, bool our)
    {
        if (!force && Squad is { IsInSquad: true, OurSquadInfo: { } ours, Squads: { } squads } && squad_id == Squad.squadId)
        {
            squads[$"{squad_id}"] = ours;
            waiting.Remove(squad_id);
            OurSquadInfoLoaded();
            return;
        }
        var now = Rules.ServerTimeSec;
        if (!force && waiting.TryGetValue(squad_id, out var since) && now - since < Patience)
            return;
        waiting[squad_id] = now;
        var question = new SquadsGetInfoAction(Rules, squad_id);
        question.AddParameter("our", our);
        Ask(question);
    }

    public void RequestSquadsToJoin() => Ask(new SquadsFindToJoinAction(Rules));

    public void JoinSquad(int squad_id) => Ask(new SquadsJoinOpenAction(Rules, squad_id));

    /// <summary>The game begins anew, and nobody answers what was asked before.</summary>
    public void Reset() => waiting.Clear();

    // Whoever keeps the answers says here what has come

    public void OurSquadInfoLoaded()
    {
        if (Squad.OurSquadBasicInfo is { } ours)
            waiting.Remove(ours.id);
        OurSquadDataLoadingComplete.Tell();
    }

    public void SquadInfoLoaded()
    {
        foreach (var id in Squad.Squads?.Keys ?? Enumerable.Empty<string>())
            if (int.TryParse(id, out var number))
                waiting.Remove(number);
        SquadInfoLoadedCallback.Tell();
    }

    public void SquadsSearchResultsLoaded() => SquadSearchComplete.Tell();

    public void SquadsSearchRandomResultsLoaded() => SquadSearchResultsRandomComplete.Tell();

    // What lists of members need

    /// <summary>Marks who is on deck.</summary>
    public static void UpdateSquadMembersStatus(SyncData.SquadMember?[]? members)
    {
        if (members is not { Length: > 0 })
            return;
        var here = Network.Connection.SquadRoomUsers().ToHashSet();
        foreach (var member in members)
            if (member != null)
                member.online_status = here.Contains(member.name ?? "") || here.Contains(member.uid ?? "");
    }

    public static bool IsPlayerOnline(string? name) =>
        !string.IsNullOrEmpty(name) && Network.Connection.SquadRoomUsers().Contains(name);

    /// <summary>Sorts members by their Shine and numbers them, as they stand now and as they stood at midnight.</summary>
    public static void SortSquadMembers(SyncData.SquadMember[]? members)
    {
        if (members is not { Length: > 0 })
            return;
        if (members is [var only])
        {
            only.rank = only.old_rank = 1;
            return;
        }
        foreach (var member in members)
        {
            member.name ??= "";
            if (Rules.User.CheckOurNameOrUid(member.name))
                (member.fame, member.level) = (Rules.User.fame, Rules.User.level);
        }
        Number(static member => member.old_fame, static (member, place) => member.old_rank = place);
        Number(static member => member.fame, static (member, place) => member.rank = place);

        void Number(Func<SyncData.SquadMember, int> fame, Action<SyncData.SquadMember, int> note)
        {
            Array.Sort(members, (a, b) => Value(b).CompareTo(Value(a)) is not 0 and var order ? order
                : string.Compare(a.name, b.name, StringComparison.CurrentCulture));
            for (var i = 0; i < members.Length; i++)
                note(members[i], i + 1);

            int Value(SyncData.SquadMember member) =>
                unchecked(fame(member) - (member.type == (int)SquadMemberRole.apprentice ? ApprenticePenalty : 0));
        }
    }
}
