namespace Vantorel;

/// <summary>Where facts about the play go.</summary>
public interface IStatistics
{
    void sendOneByFlag(Stat stat) => Absent.Say("statistics");
    void statSpendVirtualCurrency(string resourceName, int amount, SpendType type, int item_id, int buyingAmount) => Absent.Say("statistics");
    void sendLogin() => Absent.Say("statistics");
    void sendQuestFinished(int questId) => Absent.Say("statistics");
}
