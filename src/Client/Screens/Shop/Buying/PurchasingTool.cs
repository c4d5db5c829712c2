using Box = Vantorel.UIFormMessageBox;
using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel;

/// <summary>A tool that sells for real money: it tells the player how the purchase goes, which takes as long as the store takes.</summary>
public abstract class PurchasingTool(MapView? view) : ToolBase(view)
{
    readonly Subscriptions purchase = new();
    bool isRunning;

    public bool BuyRedminSubscribed { get; private set; }

    /// <summary>Hears of the next purchase. It ends with the store's answer.</summary>
    public void SubscribeBuyRedmin()
    {
        if (BuyRedminSubscribed)
            return;
        BuyRedminSubscribed = true;
        purchase.Add(BuyRedminHelper.BeforePurchaseEvent, BeforeBuyRedmin);
        purchase.Add(BuyRedminHelper.AfterPurchaseEvent, end => AfterBuyRedmin(end.Success, end.Error, end.UserErrorCode, end.Credited));
        purchase.Add(BuyRedminHelper.ErrorPurchaseEvent, ErrorBuyRedmin);
    }

    public void UnsubscribeBuyRedmin()
    {
        BuyRedminSubscribed = false;
        purchase.Dispose();
    }

    public virtual void BeforeBuyRedmin()
    {
        isRunning = true;
        // The back key asks the screen in front.
        AddMessageBoxTool(box => box.SetMessage(Box.ButtonsSetup.NoButtons, Words.PurchaseProcessTitle, Words.PurchaseProcessMessage))
            .IgnoreAndroidBackButton = true;
    }

    /// <param name="user_error_code">A text's key; without one, or without such a text, the player reads the general one.</param>
    /// <param name="credited">What the player has got for it; null when it was nothing.</param>
    public virtual void AfterBuyRedmin(bool success, string error, string user_error_code, Changes? credited)
    {
        isRunning = false;
        UnsubscribeBuyRedmin();
        RemoveChildTool();
        if (success)
            return;
        var reason = L10N.GetLocalizedL10NInfo(user_error_code);
        AddMessageBoxTool(box =>
        {
            box.SetMessage(Box.ButtonsSetup.Yes, Words.PurchaseProcessTitle,
                reason == "" || reason == L10N.Empty ? Words.PurchaseProcessErrorMessage : reason, mode: Box.WindowMode.Error);
            box.SetupButtonsTexts(Words.Ok, "");
        });
    }

    /// <summary>A purchase was refused. When that was another one, the one that runs will still be answered.</summary>
    public virtual void ErrorBuyRedmin()
    {
        if (!isRunning)
            UnsubscribeBuyRedmin();
    }
}
