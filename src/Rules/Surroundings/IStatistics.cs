namespace Vantorel;

/// <summary>Where facts about the play go.</summary>
public interface IStatistics
{
    void sendOneByFlag(Stat stat);
    void statSpendVirtualCurrency(string resourceName, int amount, SpendType type, int item_id, int buyingAmount);
    void sendLogin();
    void sendQuestFinished(int questId);
    void sendIAPPredict(string type);

    /// <summary>A file could not be kept, most likely for want of space.</summary>
    void sendDiskFull();

    /// <summary>How long a file took that came from its own address.</summary>
    void configDownloadTimeFullUrl(string config, float time_in_ms);

    // The way to the server
    void sendBatchSent(int commands_count);
    void sendSessionInvalid();
    void sendInBattle();
    void sendMaintenanceTime(int time);

    /// <summary>Hands over the records that wait for the next request.</summary>
    List<Stat> getAndFlushStats();
}
