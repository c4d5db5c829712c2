namespace Vantorel;

/// <summary>Which battle's room the player is in, and which one the server has last put them out of.</summary>
public sealed class BattleRooms
{
    const int BATTLE_UNDEFINED = -1;

    int lastLeft = BATTLE_UNDEFINED;

    /// <summary>The battle whose room the player is in; -1 for none.</summary>
    public int CurrentBattleRoomId { get; private set; } = BATTLE_UNDEFINED;

    /// <summary>The server's last word on the battle; empty without one.</summary>
    public onBattleChangedStruct CurrentBattle { get; internal set; }

    /// <summary>Until when the server lets nobody into battles.</summary>
    public DateTimeOffset BattlesJoiningDisabledTill { get; internal set; }

    internal void Join(int battleId) => (lastLeft, CurrentBattleRoomId) = (BATTLE_UNDEFINED, battleId);

    public void ResetBattleRoomId() => CurrentBattleRoomId = BATTLE_UNDEFINED;

    public void ResetCurrentBattle() => CurrentBattle = default;

    /// <summary>Is in no battle any more.</summary>
    internal void Leave()
    {
        ResetBattleRoomId();
        ResetCurrentBattle();
    }

    /// <summary>Notes that the server has put the player out; returns whether that is news.</summary>
    internal bool ForceLeave(int battleId, bool unconditionally)
    {
        if (battleId == lastLeft && !unconditionally)
            return false;
        Leave();
        lastLeft = battleId;
        return true;
    }
}
