namespace Vantorel;

/// <summary>Counts what players do. Nobody makes it as long as there is no place to send the figures to.</summary>
public sealed class StatUtils : MonoSingleton<StatUtils>
{
    public void sendFormOpened(Type formType) => Say();

    public void sendFormClosed(Type formType) => Say();

    public void sendMemoryFreed(int bytes) => Say();

    static void Say() => wzLog.InfoOnce(nameof(StatUtils), "There are no statistics yet.");
}
