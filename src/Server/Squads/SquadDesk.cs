/*
 * Maps the name of each squad command to its parameters and to the method that carries it out.
 * Changes go to Squads, questions to SquadAnswers and letters to SquadLetters; the last two are
 * built here, while Squads and Askings come ready from the caller. A Do method returns a refusal
 * or null, and a Tell method writes into the call's answer. AddOwn and LettersFor stand outside
 * the table, as they serve an account and not a command.
 */
namespace Vantorel;

/// <summary>All commands about squads, and what every answer says of them.</summary>
sealed class SquadDesk
{
    /// <summary>
    /// Shared by several commands, so a key added here reaches all that use the map. Founding and
    /// looking up copy theirs with new(...) before adding a key, which leaves the shared map as it
    /// was.
    /// </summary>
    static readonly JsonMap OneSquad = new() { ["squad_id"] = "int" }, OneMember = new() { ["uid"] = "text" }, SomeMembers = new() { ["uids"] = "texts" },
        Papers = new() { ["description"] = "text", ["min_fame"] = "int", ["type"] = "int", ["badge"] = "badge" };

    readonly SquadAnswers answers;
    readonly SquadLetters letters;

    public SquadDesk(Store store, SquadRows rows, Squads squads, Askings askings, Accounts accounts, Chats chats, FolkSquads folk, SharedLinks links,
        ConfigConstants constants)
    {
        (answers, letters) = (new(rows, askings, folk, constants), new(store, rows, accounts, chats, constants));
        // Starts as a copy of the commands of Askings. The entries below are set by index, so one
        // with the same name would replace the copied one without an error.
        Commands = new(askings.Commands)
        {
            ["squad_create"] = new() { Parameters = new(Papers) { ["name"] = "text" }, Do = squads.Found },
            ["squad_change_settings"] = new() { Parameters = Papers, Do = squads.ChangePapers },
            ["squad_join_open"] = new() { Parameters = OneSquad, Do = squads.Join },
            ["squad_join_by_link"] = new()
            {
                Parameters = new() { ["squad_id"] = "text", ["squad_invite"] = "text" },
                Do = call => squads.JoinInvited(call, links.Invites),
            },
            ["squad_send_request"] = new() { Parameters = OneSquad, Do = squads.Knock },
            ["squad_accept_invite"] = new() { Parameters = SomeMembers, Do = squads.LetIn },
            ["squad_reject_invite"] = new() { Parameters = SomeMembers, Do = squads.Decline },
            ["squad_leave"] = new() { Do = squads.Leave },
            ["squad_kick"] = new() { Parameters = OneMember, Do = squads.LetGo },
            ["squad_make_commander"] = Hat(SquadMemberRole.commander),
            ["squad_make_general"] = Hat(SquadMemberRole.general),
            ["squad_make_major"] = Hat(SquadMemberRole.major),
            ["squad_make_sergeant"] = Hat(SquadMemberRole.sergeant),
            ["squad_make_recruit"] = Hat(SquadMemberRole.recruit),

            ["squad_get_info"] = new() { Parameters = new(OneSquad) { ["our"] = "flag" }, Do = answers.CheckAbout, Tell = answers.TellAbout },
            ["squad_search"] = new() { Parameters = new() { ["name_search"] = "text" }, Tell = answers.TellFound },
            ["squad_find_to_join"] = new() { Tell = answers.TellSuggested },

            ["send_message_to_squad"] = new() { Parameters = new() { ["message"] = "text", ["name"] = "text" }, Do = letters.Write },
            ["mute_player"] = new() { Parameters = new() { ["name"] = "text", ["message"] = "text" }, Do = chats.Report },
            [SquadLetters.PutAway] = new() { Parameters = new() { ["letter"] = "int" }, Do = letters.Remove },
        };

        // The hat comes from the command's name and not from a parameter, so a player can ask only
        // for the five hats listed above; apprentice is not among them.
        ServerCommand Hat(SquadMemberRole hat) => new() { Parameters = OneMember, Do = call => squads.ChangeHat(call, hat) };
    }

    public Dictionary<string, ServerCommand> Commands { get; }

    /// <summary>Adds the player's own squad to an answer.</summary>
    public void AddOwn(Account account, SyncData answer) => answers.AddOwn(account, answer);

    /// <summary>The letters that the player has not put away yet.</summary>
    public List<JsonMap> LettersFor(Account account) => letters.For(account);
}
