namespace Vantorel;

/// <summary>What a phone's system would do for the program: bring links, and remind the player. Here the desktop does it.</summary>
public sealed class wzActivity : ClassSingleton<wzActivity>
{
    /// <summary>Testers put practice ones here.</summary>
    public INotifications Notifications { get; set; } = new DesktopNotifications();

    public IRemotePushes RemotePushes { get; set; } = new NoRemotePushes();

    /// <summary>The last link that was opened; empty when there is none. It is forgotten then.</summary>
    public static string getLastUriAndClean() => LinkSource.get.TakeLast();

    public void checkForNotifications() => Notifications.CheckOpening();

    /// <summary>Title, second line and text of our notifications are the same, so it is shown once.</summary>
    /// <param name="delay">In seconds. What is due already comes at once.</param>
    /// <param name="vibrate">Only phones do.</param>
    /// <param name="view">Which layout a phone uses.</param>
    public int scheduleNotification(long delay, string title, string subtitle, string body, string data, bool sound, bool vibrate, string? view, string game) =>
        Notifications.Schedule(TimeSpan.FromSeconds(delay), body != "" ? body : title, data, sound);

    public void cancelAllLocalNotifications(int[] ids) => Notifications.Cancel(ids);
}
