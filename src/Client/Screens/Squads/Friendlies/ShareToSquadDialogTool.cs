using Vantorel.Engine;
using Colour = Vantorel.UIFormMessageInputYesNo.ButtonColor;
using Dialogs = Vantorel.GlobalConstants.DialogStrings;
using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Asks for a few words to a replay, and whether it goes to the squad or out of the game.</summary>
public sealed class ShareToSquadDialogTool : ToolBase
{
    /// <summary>Seconds after which the squad's button is looked at again, once it may be pressed.</summary>
    const float CheckShareReplayToSquadTimePostDelay = 1;

    readonly SyncData.Replay replay;
    readonly Action? shareToSquadHandler;
    Job? waiting;

    /// <param name="nativeShareHandler">
    /// Takes the replay out of the game, with the player's words, where there is a way; see <see cref="GetCustomShareReplayMessage"/>.
    /// </param>
    /// <param name="shareToSquadHandler">Told when the squad has got it.</param>
    public ShareToSquadDialogTool(MapView? view, SyncData.Replay replay, Action<UIEventArgs>? nativeShareHandler, Action? shareToSquadHandler,
        bool canShareToSquad) : base(view)
    {
        (this.replay, this.shareToSquadHandler) = (replay, shareToSquadHandler);
        HasForm<UIFormMessageInputYesNo>(form =>
        {
            var longest = RulesContext.Client.Config.Constants.share_replay_message_max_chars;
            form.SetupForm(Words.ReplayShareDialogTitle, Words.ReplayShareLinkBtn, promptText: Words.ReplaySharePrompt, maxMessageSymbolsCount: longest,
                startInputOnEnabled: false, minMessageSymbolsCount: 0, generateApplyCallbackEvenIfMessageIsEmpty: true, cancelButtonColor: Colour.Green,
                backTriggerIsActive: true, generateApplyClickedEventOnMessageComplete: false, showCloseButton: true);
            form.ApplyButton.SetActive(nativeShareHandler != null);
            form.MessageAboveInput = Words.ReplayShareToSquadCustomMessageLabel;
            if (canShareToSquad && Feature.CanShareContentWithOthers)
            {
                form.ShowOptionalButton(Words.ReplayShareSquadBtn, beforeApplyButton: true);
                form.SetGrayScaleOptionalButton(!SquadChatHelper.CanShareReplayToSquad);
            }
            Subscribe(form.OnApplyCallback, args =>
            {
                nativeShareHandler?.Invoke(new UIEventArgsWithObj(null, GetCustomShareReplayMessage(args)));
                Destroy();
            });
            Subscribe(form.OnOptionalCallback, args => ShareToSquad(GetCustomShareReplayMessage(args)));
            Subscribe(form.OnCancelCallback, () => Destroy());
            Subscribe(form.OnCloseCallback, () => Destroy());
        }, modal: true);
    }

    static int SecondsLeft => SquadChatHelper.TimeToShareAgainInSeconds - SquadChatHelper.LastShareReplayTimePassed;

    /// <summary>What the player has written, or the usual words.</summary>
    public static string GetCustomShareReplayMessage(UIEventArgs args) =>
        UIEventArgsWithObj.GetParameter(args) is string { Length: > 0 } text ? text : Words.ReplaySharePrompt;

    public override void SetupTool()
    {
        base.SetupTool();
        if (LibModel.Instance.Squad.IsInSquad && SecondsLeft >= 0)
            waiting = Job.make(WaitForSquad());
    }

    protected override void End() => JobHelper.kill_job(waiting);

    IEnumerator<Wait?> WaitForSquad()
    {
        yield return Wait.Real(SecondsLeft + CheckShareReplayToSquadTimePostDelay);
        GetForm<UIFormMessageInputYesNo>()?.SetGrayScaleOptionalButton(!SquadChatHelper.CanShareReplayToSquad);
    }

    void ShareToSquad(string text)
    {
        if (!LibModel.Instance.Squad.IsInSquad)
            ShowMessage(Dialogs.NotInSquadText, MessageDetailsType.Critical);
        else if (!SquadChatHelper.CanShareReplayToSquad)
            ShowMessage(L10N.Format(Dialogs.WaitShareReplay, [FormUtility.FormatSeconds(SecondsLeft, returnThree: false, shortTimeNames: true)]));
        else if (!Network.Connection.ShareReplay(replay, text))
            // The words stay, and it can be tried again.
            ShowMessage(GlobalConstants.SquadErrorCodes.CannotShareReplayToSquad, MessageDetailsType.Critical);
        else
        {
            ShowMessage(Dialogs.ReplaySharedToSquad);
            SquadChatHelper.NoteSharedReplay(hasArrived: true);
            shareToSquadHandler?.Invoke();
            Destroy();
        }
    }
}
