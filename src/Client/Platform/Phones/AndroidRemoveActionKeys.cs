namespace Vantorel;

/// <summary>Dims a phone's navigation bar. A desktop has none.</summary>
public static class AndroidRemoveActionKeys
{
    public static void Dim() => wzLog.InfoOnce(nameof(AndroidRemoveActionKeys), "There is no navigation bar to dim.");
}
