namespace Vantorel;

/// <summary>Commands that cost something, for all screens that have such.</summary>
public static class Purchases
{
    /// <summary>Opens the shop where the premium currency is sold.</summary>
    public static void open_redmin_shop(this ToolBase tool)
    {
        if (!Feature.PurchasesSwitchedOff)
            NotYet.Say("The shop does not open");
    }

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

    public static void ShowBuySpiceDialog(this ToolBase tool, CostValueType res) => tool.AddBuyForSpiceTool().ShowBuySpiceDialogInternal(res);
}
