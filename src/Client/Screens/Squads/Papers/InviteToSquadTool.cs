using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Writes an invitation to the player's squad, to be passed on outside of the game.</summary>
public sealed class InviteToSquadTool : ToolBase
{
    public InviteToSquadTool(MapView? view) : base(view) => HasForm<UIFormMessageInputYesNo>(form =>
    {
        Subscribe(form.OnCancelCallback, () => Destroy());
        Subscribe(form.OnApplyCallback, Invite);
        form.SetupForm(Words.InviteToSquad, GlobalConstants.DialogStrings.Yes, GlobalConstants.DialogStrings.Cancel, Words.InvitePrompt,
            setupPromptTextAsMessageIfMessageIsEmpty: true, minMessageSymbolsCount: 0,
            maxMessageSymbolsCount: RulesContext.Client.Config.Constants.squad_message_from_commander_max_length);
    }, modal: true);

    // There is nothing yet that makes links, so the squad is named.
    void Invite(string message)
    {
        if (LibModel.Instance.Squad.OurSquadBasicInfo is { } squad)
        {
            ClipboardManager.SetClipboard(L10N.Format(Words.InvitationFormat, [message, squad.name ?? ""]));
            ShowMessage(Words.InvitationCopied);
        }
        Destroy();
    }
}
