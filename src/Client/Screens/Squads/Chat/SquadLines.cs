using FriendlyBattleState = Vantorel.SyncData.ChatMessage.FriendlyBattleState;

namespace Vorrak;

/// <summary>
/// Those lines of the squad's chat that are shown. A line that is over is marked, and never comes back.
/// </summary>
/// <param name="challengeEnded">Called whenever a challenge turns out to be over.</param>
sealed class SquadLines(Action challengeEnded)
{
    readonly Dictionary<int, SyncData.ChatMessage> challenges = []; // the newest state of each friendly battle, by its number

    /// <summary>Oldest first.</summary>
    public List<SyncData.ChatMessage> Shown { get; } = [];

    static RulesContext Rules => RulesContext.Client;

    public void Clear()
    {
        Shown.Clear();
        challenges.Clear();
    }

    /// <summary>Builds the list anew from all that has been heard. Of each member's Askings and open challenges only the newest counts.</summary>
    public void Rebuild()
    {
        Clear();
        var (heard, askers) = (Network.Connection.Chat.SquadMessages, new HashSet<string>());
        for (var i = heard.Count - 1; i >= 0 && Shown.Count < Rules.Config.Constants.chat_max_messages; i--)
            if (heard[i] is { ignore: false } message && MayBeHeard(message) && IsShown(message, askers))
                Shown.Add(message);
        Shown.Reverse();
    }

    /// <summary>Puts a line that has just been said at the end, in place of what it follows up.</summary>
    public void Add(SyncData.ChatMessage message)
    {
        if (message.type == ChatMessageMode.SquadMemberBattleMessage)
            return;
        if (message.type == ChatMessageMode.DonateMessage && Shown.Find(message.IsItSameRequest) is { } answered)
            Shown.Remove(answered);
        var before = message.msg_data == null ? null : challenges.GetValueOrDefault(message.msg_data.battle_id);
        var isOpen = IsOpenToAll(message);
        // A challenge that was called off leaves nothing in its place. Old news change nothing.
        if (before != null && challenges[message.msg_data!.battle_id] == message)
        {
            before.ignore = true;
            Shown.Remove(before);
        }
        if (!isOpen)
            return;
        Shown.Add(message);
        if (message.msg_data?.msg_state == FriendlyBattleState.CREATED)
            Rebuild();
    }

    /// <summary>Returns whether there were any.</summary>
    public bool DropChallengesOf(string user)
    {
        var theirs = Shown.FindAll(message => message.type == ChatMessageMode.FriendlyBattleMessage && message.sender_name == user
            && message.msg_data?.msg_state == FriendlyBattleState.CREATED);
        theirs.ForEach(message => message.ignore = true);
        return Shown.RemoveAll(theirs.Contains) > 0;
    }

    public bool MayBeHeard(SyncData.ChatMessage message) =>
        !ChatMuteHelper.IsMuted(message)
        && IsMeantFor(message, (SquadMemberRole)(Rules.Model.Squad.OurSquadBasicInfo?.role ?? (int)SquadMemberRole.apprentice));

    /// <summary>Questions to be answered with yes or no are for those who decide.</summary>
    public static bool IsMeantFor(SyncData.ChatMessage message, SquadMemberRole role) =>
        message.type != ChatMessageMode.YesNoMessage || role is SquadMemberRole.commander or SquadMemberRole.sergeant;

    public static bool IsCancelled(SyncData.ChatMessage message) =>
        message is { type: ChatMessageMode.FriendlyBattleMessage, msg_data.msg_state: var state } && state switch
        {
            FriendlyBattleState.CANCELED => true,
            FriendlyBattleState.CREATED => IsTooOld(message)
                || !SquadDataLoaderHelper.IsPlayerOnline(message.sender_name) && !SquadDataLoaderHelper.IsPlayerOnline(message.sender_uid),
            _ => false,
        };

    /// <summary>No challenge stands so long, and no battle takes so long.</summary>
    public static bool IsTooOld(SyncData.ChatMessage message) =>
        Rules.ServerTimeSec - message.timestamp >= Rules.Config.Constants.friendly_battle_interval_protuh_sec;

    /// <summary>Whoever asked has got everything. A card that somebody has only promised can still fail to come.</summary>
    public static bool IsFulfilled(SyncData.ChatMessage asking) =>
        asking.OnlineLoaded(Rules) && asking.RequestFullyDonated(Rules) && Rules.Onlines.GetOnline(asking.sender_uid)?.GetLimitReserved() < 1;

    /// <param name="askers">Whose Asking has been seen already.</param>
    bool IsShown(SyncData.ChatMessage message, HashSet<string> askers)
    {
        switch (message.type)
        {
            case ChatMessageMode.SquadMemberBattleMessage:
                message.ignore = true;
                return false;
            case ChatMessageMode.DonateMessage:
                // After a lost line, how far it has got is told later than the Asking itself.
                if (!message.in_squad(Rules) || message.MessageFromApprentice(Rules) || IsFulfilled(message))
                    return false;
                message.ignore = !askers.Add(message.sender_name ?? "");
                return !message.ignore;
            default:
                return IsOpenToAll(message);
        }
    }

    // Whether a friendly battle stands where this message says. All else does.
    bool IsOpenToAll(SyncData.ChatMessage message)
    {
        if (message.type != ChatMessageMode.FriendlyBattleMessage || Feature.FriendlyBattles && message.msg_data == null)
            return true;
        message.ignore = !Feature.FriendlyBattles || message.msg_data!.battle_id == 0 || IsOutdated(message) || HasNewerChallenge(message);
        if (!message.ignore && IsCancelled(message))
        {
            message.ignore = true;
            challengeEnded();
        }
        return !message.ignore;
    }

    bool IsOutdated(SyncData.ChatMessage message)
    {
        var battle = message.msg_data!.battle_id;
        if (challenges.TryGetValue(battle, out var known) && known != message && known.timestamp >= message.timestamp)
            return true;
        challenges[battle] = message;
        return false;
    }

    bool HasNewerChallenge(SyncData.ChatMessage message) =>
        message.msg_data!.msg_state == FriendlyBattleState.CREATED && challenges.Values.Any(other => other.msg_data!.msg_state == FriendlyBattleState.CREATED
            && other.sender_name == message.sender_name && other.timestamp > message.timestamp);
}
