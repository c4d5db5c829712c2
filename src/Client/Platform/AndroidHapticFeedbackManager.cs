namespace Vantorel;

/// <summary>Small knocks that a phone gives the finger. A desktop has none.</summary>
public sealed class AndroidHapticFeedbackManager
{
    public void Notification() => Say();
    public void Impact() => Say();
    public void Selection() => Say();

    static void Say() => wzLog.InfoOnce(nameof(AndroidHapticFeedbackManager), "Nothing can be felt here.");
}
