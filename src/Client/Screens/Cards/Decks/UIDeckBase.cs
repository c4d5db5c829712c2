using Vantorel.Engine;
using Texts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vorrak;

/// <summary>A deck with what can be done with it, in the deck window and in the Hangar.</summary>
public abstract class UIDeckBase : UIBase
{
    public readonly UIAction<UICardItemWidget> CardItemClickedEvent = new();

    public readonly UIAction AllCardsClickedEvent = new();
    public readonly UIAction FightOfflineClickedEvent = new();
    public readonly UIAction CopyClickedEvent = new();

    /// <summary>How many cards are new.</summary>
    public UIEventCounter AllCardsTopCounter = null!;

    public SceneObject ButtonsLayout = null!;
    public UISelectableItem AllCardsButton = null!;
    public UISelectableItem FightOfflineButton = null!;
    public UISelectableItem CopyButton = null!;
    public UIRect CopyButtonPopupMarker = null!;

    /// <summary>Above all cards of the deck.</summary>
    protected abstract SceneObject Cards { get; }

    public UICardItemWidget? FindWidget(int code) => CardWidgets.Find(Cards, code);

    /// <summary>Draws all parts of all cards anew.</summary>
    public void ForceRefreshWidgets(bool ignoreUnavailable) => CardWidgets.ForceRefresh(Cards, ignoreUnavailable);

    public void ControlFightButtonsGrayscale(bool value) => FightOfflineButton.SetGrayScale(value);

    public void ControlCopyButtonsGrayscale(bool value) => CopyButton.SetGrayScale(value);

    // Called by the buttons

    public void AllCards() => InvokeUIAction(AllCardsClickedEvent);

    public void FightOffline() => InvokeUIAction(FightOfflineClickedEvent);

    public void Copy() => InvokeUIAction(CopyClickedEvent);

    protected override void OnCreated() => Subscribe(UICardItemWidget.OnClickEvent, card =>
    {
        if (card.Data != null)
            InvokeUIAction(CardItemClickedEvent, card);
    });

    protected override void OnEnabled()
    {
        AllCardsButton.Text = Texts.AllCardsButtonText;
        FightOfflineButton.Text = Texts.FightOfflineButtonText;
        CopyButton.Text = Texts.CopyButtonText;
    }
}
