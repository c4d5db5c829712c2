namespace Vantorel;

/// <summary>Runs commands that cost something, and offers to buy what the player lacks. Without a shop it offers nothing.</summary>
public sealed class BuyForSpiceTool(MapView? view) : PurchasingTool(view)
{
    /// <summary>Runs the command if the player can pay for it.</summary>
    /// <param name="cb">Called with the parameter after a success.</param>
    public void ExecuteActionWithChecksAndPromptsInternal(ActionBase action, Action<object?>? cb, object? param, Action? actionFailedCallback)
    {
        if (ExecuteAction(action, showMessage: true))
            cb?.Invoke(param);
        else
            actionFailedCallback?.Invoke();
    }

    public void ShowBuySpiceDialogInternal(CostValueType res) =>
        wzLog.InfoOnce(nameof(BuyForSpiceTool), "There is no shop yet that could sell what is missing.");
}
