namespace Vantorel;

/// <summary>Hands what the rules say of reminders to the manager, which is made with the other services of the running game.</summary>
sealed class ClientPushes : IPushes
{
    public void RegisterPush(JsonMap parameters) => PushManager.get.RegisterPush(parameters);
    public void ResetPush(JsonMap parameters) => PushManager.get.ResetPush(parameters);
}
