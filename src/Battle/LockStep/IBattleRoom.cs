namespace Vorrak;

/// <summary>The battle's room on the real-time server, as a battle sees it. Everything arrives on the thread that runs the battle.</summary>
public interface IBattleRoom
{
    event Action<onBattleChangedStruct>? onBattleChanged;
    event Action<onBattleUpdatedStruct>? onBattleUpdated;
    event Action<onBattleOkStruct>? onBattleOk;

    /// <summary>Asks for everything that the battle's server knows after a tick.</summary>
    void VorrakSync(int battle_id, long last_ts, long actions_ts, List<string> _actions);

    /// <summary>Sends commands for a tick.</summary>
    void VorrakAsync(int battle_id, long last_ts, long actions_ts, List<string> _actions);

    void SendInBattleMessageFromUser(string? from, int battle_id, int emoji, bool disconnect, int squad_Id, string? displayName, string? xboxId);
}
