namespace Vantorel;

/// <summary>The state of the battle in the current battle room.</summary>
public struct onBattleChangedStruct
{
    public int battleId;
    public string? red_name;
    public string? blue_name;
    public EBattleStatus status;
    public BattleOptions battle_options;
}

public enum EBattleStatus
{
    CREATED = 0,
    RED_CONNECTED = 1,
    ALL_CONNECTED = 2,
    BATTLE_STARTED = 3,
    BATTLE_DONE = 4,
    BATTLE_ENDED_PREMATURELY = 5,
    BATTLE_CHECKED = 6,
}
