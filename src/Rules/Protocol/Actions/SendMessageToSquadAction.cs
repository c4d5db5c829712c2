/*
 * Builds the command send_message_to_squad, whose parameters "message" and "name" are added only
 * when they are neither null nor empty.
 */
namespace Vantorel;

public sealed class SendMessageToSquadAction : ActionBase
{
    public SendMessageToSquadAction(RulesContext rules, string message, string player_name) : base(rules)
    {
        if (!string.IsNullOrEmpty(message))
            AddParameter("message", message);
        if (!string.IsNullOrEmpty(player_name))
            AddParameter("name", player_name);
    }

    public override string ActionName => "send_message_to_squad";
}
