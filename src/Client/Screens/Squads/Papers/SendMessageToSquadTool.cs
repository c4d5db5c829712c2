/*
 * Asks for a text in a modal form and sends it as a squad action; the player's name, empty for the
 * whole squad, picks both the title and the addressee.
 */
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Writes a letter to a member of the squad, or to all.</summary>
public sealed class SendMessageToSquadTool : ToolBase
{
    /// <param name="player_name">Nothing for the whole squad.</param>
    public SendMessageToSquadTool(MapView? view, string player_name) : base(view) => HasForm<UIFormMessageInputYesNo>(form =>
    {
        Subscribe(form.OnCancelCallback, () => Destroy());
        Subscribe(form.OnApplyCallback, message =>
        {
            // The form closes without regard to the outcome; that the letter was sent is told only
            // from the action's callback.
            this.ExecuteSquadAction(new SendMessageToSquadAction(RulesContext.Client, message, player_name), () =>
                ShowMessage(GlobalConstants.FormCustomSupportStrings.Sent));
            Destroy();
        });
        var title = player_name == "" ? Words.CommanderMessage : L10N.Format(Words.MemberMessageFormat, [WzText.AsTyped(player_name)]);
        // No least length is given, so the form's own default decides whether an empty letter may
        // go.
        form.SetupForm(title, Words.Send, GlobalConstants.DialogStrings.Cancel, Words.CommanderMessagePrompt,
            maxMessageSymbolsCount: RulesContext.Client.Config.Constants.squad_message_from_commander_max_length);
    }, modal: true);
}
