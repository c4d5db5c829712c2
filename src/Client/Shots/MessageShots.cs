using Vantorel.Engine;

namespace Vantorel;

/// <summary>What lies over every screen: a toast, one at a place of its own, the spinner, a bubble.</summary>
sealed class MessagesShot : FormShot
{
    public override string Name => "messages";

    protected override void Show()
    {
        var app = App.get;
        app.ShowMessage("Deck saved. Fair winds!");
        app.ShowMessage<UITextMessage>(message =>
        {
            message.message = "Not enough Brass.";
            message.message_style = nameof(MessageDetailsType.Critical);
        }, new System.Numerics.Vector2(0, Window.Height * 0.62f));
        SpinnerHold.Now();
        app.MessagesTool!.ShowDownloadsSpinner(3, 4);
        var anchor = new SceneObject("Anchor", UIFormManager.Instance.GetActiveCanvas().Object).Add<UIRect>();
        anchor.AnchoredPosition = new(-120, -290);
        app.ShowUniversalPopup<UIUniversalPopupInfoTextWidget>(
            info => info.Refresh("Mends friends within 2.5 m by 9 a second. Has a spare spring for everyone."),
            UIUniversalPopupWidget.ArrowPosition.left, anchor, 0.3f);
    }
}

/// <summary>What is said towards the end of a battle: the last minute, then, three seconds later, the last ten seconds. Take several moments.</summary>
sealed class CountdownShot : FormShot
{
    public override string Name => "countdown";

    protected override void Show()
    {
        Routines.Start(Count());

        static IEnumerator<Wait?> Count()
        {
            App.get.ShowMessage<UI60SecondsLeftMessage>(message => (message.seconds, message.message) = (60, GlobalConstants.DialogStrings.SecondsLeft));
            yield return Wait.Real(3);
            for (var second = 10; second > 0; second--)
            {
                App.get.ShowMessage(StringUtils.TextForm(second),
                    second > 5 ? MessageDetailsType.BattleEndCountdown : MessageDetailsType.BattleEndCountdownOvertime);
                yield return Wait.Real(1);
            }
        }
    }
}
