namespace Vantorel;

/// <summary>Notifications that reach the player while the game is closed.</summary>
public interface IPushes
{
    void RegisterPush(JsonMap parameters) => Absent.Say("notifications");
    void ResetPush(JsonMap parameters) => Absent.Say("notifications");
}
