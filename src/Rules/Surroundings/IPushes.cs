namespace Vantorel;

/// <summary>Notifications that reach the player while the game is closed.</summary>
public interface IPushes
{
    void RegisterPush(JsonMap parameters);
    void ResetPush(JsonMap parameters);
}
