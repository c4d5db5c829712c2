namespace Vantorel;

/// <summary>How notifications reach the player of one edition of the game.</summary>
public interface PushImplInterface
{
    void registerLocalPush(PushMessage push);
    void registerMultiplePushes(List<PushMessage> pushes);
    void removeAllLocalPushes();

    /// <param name="cb">Gets the address of this machine, once there is one.</param>
    void registerForRemotePushes(Action<string> cb);

    /// <summary>Finds out which reminder has opened the game.</summary>
    void checkForLocalNotifications();

    void checkForRemoteNotifications();
}
