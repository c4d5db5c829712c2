namespace Vantorel;

/// <summary>
/// Commands that cost something, for all screens that have such. Each asks the player what there is to ask, runs the command, and then calls back:
/// cb with the parameter after a success, actionFailedCallback when it fails or the player would rather not.
/// </summary>
public static class Purchases
{
    /// <summary>Runs any command, and offers to buy what the player lacks for it.</summary>
    public static void ExecuteActionWithChecksAndPrompts(
        this ToolBase tool, ActionBase action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteActionWithChecksAndPromptsInternal(action, cb, param, actionFailedCallback);

    /// <summary>Only offers to buy what the player lacks for a command, which he is still to be asked about.</summary>
    public static void BuyWhatIsMissing(this ToolBase tool, ActionBase action, Action bought) =>
        tool.AddBuyForSpiceTool().BuyWhatIsMissingInternal(action, bought);

    // The same for what is sold. These ask first whether the player is sure.

    public static void ExecuteBuyPackFromShopWithPrompt(
        this ToolBase tool, VorrakBuyPackAction action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteBuyPackFromShopWithPromptInternal(action, cb, param, actionFailedCallback);

    /// <summary>Opens a crate before its time.</summary>
    public static void ExecuteOpenPackWithPrompt(
        this ToolBase tool, VorrakClickOnHarvesterPackAction action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteOpenPackWithPromptInternal(action, cb, param, actionFailedCallback);

    public static void ExecuteBuyMineralsFromShopWithPrompt(
        this ToolBase tool, VorrakBuyMineralsAction action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteBuyMineralsFromShopWithPromptInternal(action, cb, param, actionFailedCallback);

    public static void ExecuteBuyCoinsFromShopWithPrompt(
        this ToolBase tool, VorrakBuyCoinsAction action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteBuyCoinsFromShopWithPromptInternal(action, cb, param, actionFailedCallback);

    /// <summary>Buys an offer that costs a currency of the game.</summary>
    public static void ExecuteBuySpecialItemWithPrompt(
        this ToolBase tool, VorrakBuySpecialOfferNotIAPAction action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteBuySpecialOfferInternal(action, cb, param, actionFailedCallback);

    public static void ExecuteBuyNewCardOfferWithPrompt(
        this ToolBase tool, VorrakBuyNewCardOfferAction action, Action<object?>? cb = null, object? param = null, Action? actionFailedCallback = null) =>
        tool.AddBuyForSpiceTool().ExecuteBuyNewCardOfferWithPromptInternal(action, cb, param, actionFailedCallback);

    /// <summary>Tells the player how much of the premium currency is missing, and leads to the shop.</summary>
    public static void ShowBuySpiceDialog(this ToolBase tool, CostValueType res) => tool.AddBuyForSpiceTool().ShowBuySpiceDialogInternal(res);

    /// <summary>Opens the tool that does all this.</summary>
    public static BuyForSpiceTool AddBuyForSpiceTool(this ToolBase tool) => tool.OpenInstead(new BuyForSpiceTool(tool.View));

    /// <summary>Opens the shop where the premium currency is sold.</summary>
    public static void open_redmin_shop(this ToolBase tool)
    {
        if (!Feature.PurchasesSwitchedOff)
            tool.GetLatestChildOrOurself().AddArenaShopChildTool(ShopMode.redmin);
    }

    /// <summary>Opens the shop where Brass is sold.</summary>
    public static void open_minerals_shop(this ToolBase tool) => tool.GetLatestChildOrOurself().AddArenaShopChildTool(ShopMode.minerals);

    /// <summary>Opens the shop where Cogs are sold.</summary>
    public static void open_coins_shop(this ToolBase tool) => tool.GetLatestChildOrOurself().AddArenaShopChildTool(ShopMode.coins);

    /// <summary>
    /// Leads to another shelf when the shop is this screen, or in front of it. Otherwise the shop opens here, so that whoever lacks something in a dialog
    /// comes back to it, even if that lies over the shop.
    /// </summary>
    /// <param name="redminDeficit">What the player lacks; the shop points at the pack that covers it.</param>
    public static void AddArenaShopChildTool(this ToolBase tool, ShopMode mode = ShopMode.none, CostValueType? redminDeficit = null)
    {
        if (tool.FindToolInHierarchy<ArenaShopTool>() is { } open)
        {
            open.ComeBack(mode, redminDeficit);
            return;
        }
        tool.OpenInstead(new ArenaShopTool(tool.View, mode, redminDeficit));
    }

    /// <summary>Says so when there is no film to watch.</summary>
    public static void check_video_ads(this ToolBase tool)
    {
        if (RewardedVideoManager.get.IsVideoAvailable())
            new GetVideoReward(RulesContext.Client).TryOut();
        else
            tool.ShowMessage(GlobalConstants.DialogStrings.VideoAdsNotAvailableText);
    }

    /// <summary>The subscription that brings the player something, with its message in the inbox; 0 for none.</summary>
    [Given]
    public static int GetActiveSubscriptionCode(this ToolBase tool) =>
        LibModel.Instance.Ours.Subscription is not 0 and var code
        && LibModel.Instance.Inbox.CheckAndAddSubscriptionToInbox(code, raiseEvent: true) ? code : 0;
}
