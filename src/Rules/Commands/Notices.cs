namespace Vantorel;

/// <summary>Messages and notifications that a command leaves. They go out when it has succeeded, and are dropped when it has failed.</summary>
public sealed class Notices(RulesContext rules)
{
    readonly Queue<JsonMap> showMessageParams = [];
    readonly Queue<JsonMap> registerPushParams = [];
    readonly Queue<JsonMap> resetPushParams = [];

    /// <summary>Raised with each message that the screens should show.</summary>
    public event Action<JsonMap>? ShowGUI;

    public void SetShowMessage(JsonMap parameters) => showMessageParams.Enqueue(parameters);

    public void ClearMessages() => showMessageParams.Clear();

    public void OnShowGUI()
    {
        while (showMessageParams.TryDequeue(out var message))
            InvokeShowGUI(message);
    }

    public void InvokeShowGUI(JsonMap parameters) => ShowGUI?.Invoke(parameters);

    public void RegisterPush(JsonMap parameters) => registerPushParams.Enqueue(parameters);

    public void ResetPush(JsonMap parameters) => resetPushParams.Enqueue(parameters);

    public void ClearPushes()
    {
        registerPushParams.Clear();
        resetPushParams.Clear();
    }

    /// <summary>Hands the notifications over; after a failed command only those that are forced.</summary>
    public void OnRegisterPush(bool success)
    {
        while (registerPushParams.TryDequeue(out var push))
            if (success || push.Get("force", false))
                rules.Pushes.RegisterPush(push);
        while (resetPushParams.TryDequeue(out var push))
            if (success || push.Get("force", false))
                rules.Pushes.ResetPush(push);
    }
}
