namespace Vantorel;

/// <summary>The kinds of short messages. Each has the look of the same name.</summary>
public enum MessageDetailsType
{
    Normal = 0,
    Critical = 1,
    BattleEndCountdown = 2,
    BattleEndCountdownOvertime = 3,
}
