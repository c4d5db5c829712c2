namespace Vantorel;

/// <summary>Where facts about the play go.</summary>
public interface IStatistics
{
    void sendOneByFlag(Stat stat) => Absent.Say("statistics");
    void statSpendVirtualCurrency(string resourceName, int amount, SpendType type, int item_id, int buyingAmount) => Absent.Say("statistics");
    void sendLogin() => Absent.Say("statistics");
    void sendQuestFinished(int questId) => Absent.Say("statistics");
    void sendIAPPredict(string type) => Absent.Say("statistics");

    /// <summary>How long a file took that came from its own address.</summary>
    void configDownloadTimeFullUrl(string config, float time_in_ms) => Absent.Say("statistics");

    // The way to the server
    void sendBatchSent(int commands_count) => Absent.Say("statistics");
    void sendSessionInvalid() => Absent.Say("statistics");
    void sendInBattle() => Absent.Say("statistics");
    void sendMaintenanceTime(int time) => Absent.Say("statistics");

    /// <summary>Hands over the records that wait for the next request.</summary>
    List<Stat> getAndFlushStats() => [];
}
