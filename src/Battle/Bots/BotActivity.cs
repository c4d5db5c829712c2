namespace Vorrak;

/// <summary>When a bot holds back.</summary>
[Flags]
public enum BotActivityFeatures
{
    none = 0,

    /// <summary>It waits until its energy is full.</summary>
    fullEnergyDeploy = 1,

    /// <summary>It plays only while the opponent has more stars.</summary>
    onlyLosingDeploy = 2,

    /// <summary>It plays only while it is not ahead.</summary>
    onlyNotWinningDeploy = 4,

    /// <summary>It does nothing at all.</summary>
    never = 8,

    /// <summary>Its hero fights from where he woke.</summary>
    heroStays = 16,
}

/// <summary>Decides whether a bot may play now. Bots go easy on players who have just begun.</summary>
sealed class BotActivity(BattleProcessor battle, ActorSide side)
{
    const int LastArenaOfBeginners = 2;
    const int MostFameOfBeginners = 300;

    public BotActivityFeatures Features { get; set; }

    /// <summary>How often it may still play whatever holds it back.</summary>
    public int Forced { get; set; }

    /// <param name="arena">-1 when it isn't known; then nothing holds the bot back.</param>
    public void Set(int arena, int opponentFame)
    {
        if (arena is > LastArenaOfBeginners or -1 || opponentFame > MostFameOfBeginners)
            return;
        Features |= opponentFame switch
        {
            < 150 => BotActivityFeatures.fullEnergyDeploy | BotActivityFeatures.onlyLosingDeploy | BotActivityFeatures.onlyNotWinningDeploy,
            < 200 => BotActivityFeatures.fullEnergyDeploy | BotActivityFeatures.onlyNotWinningDeploy,
            < 250 => BotActivityFeatures.onlyNotWinningDeploy,
            _ => BotActivityFeatures.none,
        };
    }

    public bool CanDeploy()
    {
        if (Forced > 0)
        {
            Forced--;
            return true;
        }
        if (Features.HasFlag(BotActivityFeatures.never))
            return false;
        var energy = battle.GetCardManagerBySide(side).EnergyMgr;
        if (Features.HasFlag(BotActivityFeatures.fullEnergyDeploy) && energy.Energy != energy.MaxEnergy)
            return false;
        int ours = battle.AIInst.GetStarsBySide(side), theirs = battle.AIInst.GetStarsBySide(side.Opponent());
        if (Features.HasFlag(BotActivityFeatures.onlyLosingDeploy) && ours >= theirs)
            return false;
        return !Features.HasFlag(BotActivityFeatures.onlyNotWinningDeploy)
            || (ours != theirs ? theirs > ours : ours > 0 ? HasWeakerMainTower() : HasWeakerSecondaryTowers());
    }

    bool HasWeakerMainTower() => IsWeaker(Find(battle.AIInst.MainTowers, side), Find(battle.AIInst.MainTowers, side.Opponent()));

    bool HasWeakerSecondaryTowers()
    {
        var towers = battle.AIInst.SecondaryTowers;
        bool IsWeakerOn(bool left) => IsWeaker(Find(towers, side, left), Find(towers, side.Opponent(), left));
        return IsWeakerOn(left: true) && IsWeakerOn(left: false);
    }

    static Actor? Find(List<Actor> towers, ActorSide side, bool? left = null) => towers.Find(t => t.Side == side && (left == null || t.Left == left));
    static bool IsWeaker(Actor? ours, Actor? theirs) => ours != null && theirs != null && ours.ActorData.HP < theirs.ActorData.HP;
}
