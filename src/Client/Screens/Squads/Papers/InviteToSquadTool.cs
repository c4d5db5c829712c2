/*
 * Asks for a few words in a modal form, has a link to the squad made, and shares both. Invite
 * starts the sharing, which answers through two callbacks: one receives the link, the other
 * decides whether the tool closes.
 */
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Writes an invitation to the player's squad. A link goes with it that opens the door.</summary>
public sealed class InviteToSquadTool : ToolBase
{
    readonly LinkSharing sharing = new();

    public InviteToSquadTool(MapView? view) : base(view) => HasForm<UIFormMessageInputYesNo>(form =>
    {
        Subscribe(form.OnCancelCallback, () => Destroy());
        Subscribe(form.OnApplyCallback, Invite);
        form.SetupForm(Words.InviteToSquad, GlobalConstants.DialogStrings.Yes, GlobalConstants.DialogStrings.Cancel, Words.InvitePrompt,
            setupPromptTextAsMessageIfMessageIsEmpty: true, minMessageSymbolsCount: 0,
            maxMessageSymbolsCount: RulesContext.Client.Config.Constants.squad_message_from_commander_max_length,
            generateApplyClickedEventOnMessageComplete: false);
    }, modal: true);

    /// <summary>
    /// The callbacks of the sharing reach into this tool and its form, so it must not outlive them.
    /// </summary>
    protected override void End() => sharing.Stop();

    void Invite(string message)
    {
        // Looked up only now, since the squad may have changed while the form was open; without
        // one there is nothing to invite to.
        if (LibModel.Instance.Squad.OurSquadBasicInfo is not { } squad)
        {
            Destroy();
            return;
        }
        var parameters = new GameShorterParams("join_squad")
        {
            SquadName = squad.name,
            SquadId = squad.id,
            AdditionalAfParams = new() { ["squad_id"] = squad.id, ["squad_name"] = squad.name, ["message"] = message },
            CreateSquadInvite = true,
        };
        // Shared by both callbacks. It stays false when the link is empty or never comes, and then
        // the form remains open with the message put back.
        var hasLink = false;
        sharing.Begin(parameters, link =>
        {
            hasLink = link != "";
            ShareHelper.InviteToSquad(link, $"{squad.name}: {message}");
        }, done: () =>
        {
            if (hasLink)
                Destroy();
            else
                // The words stay, and it can be tried again.
                GetForm<UIFormMessageInputYesNo>()?.Input.Message = message;
        });
    }
}
