/*
 * Turns the parameters of a battle-changed message into a typed value. The battle's number comes
 * from the outer map, all else from the nested "data" map, in which the options are themselves
 * JSON text. Without that map, or with an undefined status, From throws a FormatException rather
 * than return a half-read battle.
 */
namespace Vantorel;

/// <summary>The state of the battle in the current battle room.</summary>
public struct onBattleChangedStruct
{
    public int battleId;
    public string? red_name;
    public string? blue_name;
    public EBattleStatus status;
    public BattleOptions battle_options;

    /// <summary>Reads the parameters of <see cref="LinkCommands.BATTLE_CHANGED"/>; fails when they are damaged.</summary>
    public static onBattleChangedStruct From(JsonMap parameters)
    {
        var data = parameters.Map("data") ?? throw new FormatException("A battle without data");
        // A missing status becomes -1, which the enum does not define, so it fails below as 7
        // would; a default of 0 would pass for CREATED.
        var status = (EBattleStatus)data.Get("status", -1);
        return new()
        {
            battleId = parameters.Get("battle_id", 0),
            red_name = data.Get<string?>("red_name", null),
            blue_name = data.Get<string?>("blue_name", null),
            status = Enum.IsDefined(status) ? status : throw new FormatException($"Unknown battle state: {(int)status}"),
            battle_options = data.Get("battle_options", "") is { Length: > 0 } options ? Json.Parse<BattleOptions>(options) : default,
        };
    }
}

/// <summary>
/// From accepts only the numbers defined here, so a further state must be added before a message
/// can carry it.
/// </summary>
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
