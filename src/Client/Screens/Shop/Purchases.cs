namespace Vantorel;

/// <summary>Commands that cost something, for all screens that have such.</summary>
public static class Purchases
{
    /// <summary>Opens the shop where the premium currency is sold.</summary>
    public static void open_redmin_shop(this ToolBase tool)
    {
        if (!Feature.PurchasesSwitchedOff)
            tool.SayShopIsShut();
    }

    /// <summary>Opens the shop where Brass is sold.</summary>
    public static void open_minerals_shop(this ToolBase tool) => tool.SayShopIsShut();

    /// <summary>Opens the shop where Cogs are sold.</summary>
    public static void open_coins_shop(this ToolBase tool) => tool.SayShopIsShut();

    /// <summary>Opens the tool that runs commands which cost something, and offers to buy what is missing.</summary>
    public static BuyForSpiceTool AddBuyForSpiceTool(this ToolBase tool)
    {
        var buying = new BuyForSpiceTool(tool.View);
        buying.SetupTool();
        tool.AddChildTool(buying);
        return buying;
    }

    /// <param name="cb">Called with the parameter after a success.</param>
    public static void ExecuteActionWithChecksAndPrompts(
        this ToolBase tool, ActionBase action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteActionWithChecksAndPromptsInternal(action, cb, param, actionFailedCallback);

    /// <summary>The subscription that brings the player something, with its message in the inbox; 0 for none.</summary>
    public static int GetActiveSubscriptionCode(this ToolBase tool) =>
        LibModel.Instance.GetFromOurWorldNoDry("user", "subscriptions", "active") is not 0 and var code
        && LibModel.Instance.Inbox.CheckAndAddSubscriptionToInbox(code, raiseEvent: true) ? code : 0;

    public static void ShowBuySpiceDialog(this ToolBase tool, CostValueType res) => tool.AddBuyForSpiceTool().ShowBuySpiceDialogInternal(res);

    static void SayShopIsShut(this ToolBase tool)
    {
        NotYet.Say("The shop does not open");
        tool.ShowMessage(GlobalConstants.DialogStrings.ShopIsShut);
    }
}
