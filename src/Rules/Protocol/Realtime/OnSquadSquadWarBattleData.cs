namespace Vantorel;

/// <summary>News of a squad-war battle: who attacks whom, and whether it can be watched.</summary>
[Given]
public struct OnSquadSquadWarBattleData
{
    public string? attacker_uid;
    public string? attacker_name;
    public string? attacker_squad_name;
    public string? defender_uid;
    public string? defender_name;
    public string? defender_squad_name;
    public bool battle_over;
    public int defender_locked_till;
    public bool can_show_live_replay;
}
