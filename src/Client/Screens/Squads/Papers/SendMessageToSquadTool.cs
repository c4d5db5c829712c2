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
            ExecuteAction(new SendMessageToSquadAction(RulesContext.Client, message, player_name), showMessage: true);
            Destroy();
        });
        form.SetupForm(Words.CommanderMessage, Words.Send, GlobalConstants.DialogStrings.Cancel, Words.CommanderMessagePrompt,
            maxMessageSymbolsCount: RulesContext.Client.Config.Constants.squad_message_from_commander_max_length);
    }, modal: true);
}
