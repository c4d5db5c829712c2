namespace Vantorel;

/// <summary>Notifications that reach the player while the game is closed.</summary>
sealed class ClientPushes : IPushes
{
    public void RegisterPush(JsonMap parameters) => Say();
    public void ResetPush(JsonMap parameters) => Say();

    static void Say() => NotYet.Say("The game sends no notifications");
}
