namespace Vorrak;

/// <summary>
/// Which corrections of the battle rules are in force. Each one holds in battles whose rule version is above the last one
/// without it, so that older players and older replays compute what they always did.
/// </summary>
public sealed class AIFixes(int ruleVersion)
{
    public readonly bool ACTOR_TARGET_SCAN_RANGE_THRESHOLD = ruleVersion > 23;
    public readonly bool MULTIACTOR_DEPLOY_TICK_OFFSET = ruleVersion > 24;
    public readonly bool FREEZE_FIX = ruleVersion > 25;
    public readonly bool TARGET_DEFAULT_POS_FIX = ruleVersion > 26;
    public readonly bool JUMPING_TARGET_FIX = ruleVersion > 27;
    public readonly bool FREEZE_FIX_29 = ruleVersion > 28;
    public readonly bool BIG_RADIUS_PF = ruleVersion > 28;
    public readonly bool NEW_PHYSICS_30 = ruleVersion > 29;
    public readonly bool BUILDING_SPAWN_FIX = ruleVersion > 29;
    public readonly bool USE_AFTER_INIT_FUNC = ruleVersion > 30;
    public readonly bool TOURNAMENT_MODE_FRIENDLY_BATTLES_ON_CLIENT_FIX = ruleVersion > 30;
    public readonly bool JUMP_BUFF_FIX = ruleVersion > 30;
    public readonly bool HERO_OFFROAD = ruleVersion > 30;
    public readonly bool PUSHBACK_FIX = ruleVersion > 30;
    public readonly bool LIFETIME_DMG_FIX = ruleVersion > 30;
    public readonly bool MELEE_SPLASH_FIX = ruleVersion > 30;
    public readonly bool HERO_MOVEMENT_RANGE_FIX = ruleVersion > 30;
    public readonly bool HP_DECREASE_FIX = ruleVersion > 31;
    public readonly bool LURKER_HERO_PHYSICS_FIX = ruleVersion > 31;
    public readonly bool JUMPING_TARGET_2_FIX = ruleVersion > 32;
    public readonly bool HERO_ABILITY_FIX = ruleVersion > 33;
    public readonly bool HERO_MAY_STAY = ruleVersion > 34;
}
