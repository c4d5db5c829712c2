using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Knocks at a squad's door, with a moment to think. What the player writes goes nowhere: the server passes on the knock alone.</summary>
public sealed class RequestJoinSquadTool : ToolBase
{
    public RequestJoinSquadTool(MapView? view, int squad_id) : base(view) => HasForm<UIFormMessageInputYesNo>(form =>
    {
        Subscribe(form.OnCancelCallback, () => Destroy());
        Subscribe(form.OnApplyCallback, () =>
        {
            this.ExecuteSquadAction(new SquadsSendRequestAction(RulesContext.Client, squad_id), () => ShowMessage(Words.JoinRequestSend));
            Destroy();
        });
        form.SetupForm(Words.RequestToJoinDialogTitle, GlobalConstants.DialogStrings.Yes, GlobalConstants.DialogStrings.Cancel,
            Words.RequestToJoinDialogPrompt, setupPromptTextAsMessageIfMessageIsEmpty: true, minMessageSymbolsCount: 0);
    }, modal: true);
}
