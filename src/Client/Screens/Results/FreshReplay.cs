namespace Vorrak;

/// <summary>Makes a replay of a battle whose players still stand before its result.</summary>
static class FreshReplay
{
    /// <summary>The battle that has just ended, as a replay.</summary>
    /// <param name="at">The moment of the battle's report.</param>
    public static SyncData.Replay GetReplayToShare(VorrakMapView view, int at)
    {
        var (options, battle) = (view.GetBattleOptions(), view.AIInst);
        return new()
        {
            battle_options = options,
            battle_id = view.BattleManager.BattleId,
            created_at = at,
            synced_battle_length = view.BattleManager.MaxTick,
            total_battle_length = battle.BattleLength + battle.BattleOvertime,
            tick = battle.TICK_LENGTH,
            ident = ShareUtils.generateReplayIdent(at),
            action_log = [.. view.BattleManager.ActionsManager.RawActions],
            red_name = options.red.name,
            red_display_name = options.red.display_name,
            red_xbox_id = options.red.xbox_id,
            red_fame = options.red.fame,
            red_stars = battle.GetStarsBySide(ActorSide.r),
            red_squad_id = options.red.squad?.id ?? 0,
            blue_name = options.blue.name,
            blue_display_name = options.blue.display_name,
            blue_xbox_id = options.blue.xbox_id,
            blue_fame = options.blue.fame,
            blue_stars = battle.GetStarsBySide(ActorSide.b),
            blue_squad_id = options.blue.squad?.id ?? 0,
        };
    }
}
