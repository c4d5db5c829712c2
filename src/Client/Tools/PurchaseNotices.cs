using Box = Vantorel.UIFormMessageBox;

namespace Vantorel;

/// <summary>Tells the player of a tool how a purchase for real money goes, which takes as long as the store takes.</summary>
sealed class PurchaseNotices(ToolBase tool)
{
    bool isRunning;

    public bool IsSubscribed { get; private set; }

    public void Subscribe()
    {
        if (IsSubscribed)
            return;
        IsSubscribed = true;
        BuyRedminHelper.BeforePurchaseEvent += tool.BeforeBuyRedmin;
        BuyRedminHelper.AfterPurchaseEvent += tool.AfterBuyRedmin;
        BuyRedminHelper.ErrorPurchaseEvent += tool.ErrorBuyRedmin;
    }

    public void Unsubscribe()
    {
        IsSubscribed = false;
        BuyRedminHelper.BeforePurchaseEvent -= tool.BeforeBuyRedmin;
        BuyRedminHelper.AfterPurchaseEvent -= tool.AfterBuyRedmin;
        BuyRedminHelper.ErrorPurchaseEvent -= tool.ErrorBuyRedmin;
    }

    public void Begin()
    {
        isRunning = tool.IgnoreAndroidBackButton = true;
        tool.AddMessageBoxTool(box => box.SetMessage(Box.ButtonsSetup.NoButtons, GlobalConstants.DialogStrings.PurchaseProcessTitle, GlobalConstants.DialogStrings.PurchaseProcessMessage));
    }

    /// <param name="code">A text's key; without one, or without such a text, the player reads the general one.</param>
    public void End(bool success, string code)
    {
        isRunning = tool.IgnoreAndroidBackButton = false;
        Unsubscribe();
        tool.RemoveChildTool();
        if (success)
            return;
        var reason = L10N.GetLocalizedL10NInfo(code);
        tool.AddMessageBoxTool(box =>
        {
            box.SetMessage(Box.ButtonsSetup.Yes, GlobalConstants.DialogStrings.PurchaseProcessTitle,
                reason == "" || reason == L10N.Empty ? GlobalConstants.DialogStrings.PurchaseProcessErrorMessage : reason, mode: Box.WindowMode.Error);
            box.SetupButtonsTexts(GlobalConstants.DialogStrings.Ok, "");
        });
    }

    /// <summary>A purchase was refused. When that was another one, the one that runs will still be answered.</summary>
    public void Refuse()
    {
        if (!isRunning)
            Unsubscribe();
    }
}
