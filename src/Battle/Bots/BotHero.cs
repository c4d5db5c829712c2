using System.Numerics;

namespace Vorrak;

/// <summary>Leads a bot's hero: away from the lane that has fallen, then aside whenever his health has changed since he was hit.</summary>
/// <param name="order">Gets the card that commands the hero, and a place.</param>
sealed class BotHero(BattleProcessor battle, ActorSide side, Action<int, Int2> order)
{
    /// <summary>Seconds between two steps aside.</summary>
    const float MOVE_PAUSE = 2;

    const int StepInRadii = 4;
    const float Scatter = 1000;

    readonly AI world = battle.AIInst;
    bool hasMoved;
    float lastMove;
    int lastHP;

    /// <param name="now">In seconds.</param>
    public void Update(float now)
    {
        if (world.CanSetUseAbility((int)side))
            order(HeroicCardsHelper.AbilityCode, default);
        if (battle.Context.Constants.heroes_in_deck < 1)
            return;
        if (!hasMoved)
            LeaveFallenLane();
        else if (now - lastMove > MOVE_PAUSE)
            StepAside(now);
    }

    void LeaveFallenLane()
    {
        Int2? goal = null;
        foreach (var tower in world.SecondaryTowers)
        {
            if (tower.Side != side || !tower.ActorData.Dead)
                continue;
            if (goal != null)
                return; // no lane is left to defend
            goal = GetAttractorPosAfterTowerDestroyed(tower.Position, tower.Position);
        }
        if (goal == null)
            return;
        hasMoved = true;
        MoveTo(goal.Value);
    }

    void StepAside(float now)
    {
        if (world.MainActor((int)side) is not { ActorData.Activated: true } hero || !hero.IsHero()
            || !ReceivedDamageSinceLastCheck(hero) || hero.LastDamageDirection.IsZero())
            return;
        lastMove = now;
        var chance = battle.Surroundings.Chance;
        var angle = chance.NextSingle() * MathF.Tau;
        var scatter = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (MathF.Sqrt(chance.NextSingle()) * Scatter);
        var step = Vector2.Normalize(hero.LastDamageDirection.ToVector2()) * StepInRadii * hero.Properties.CollisionRadius + scatter;
        MoveTo(MovingState.Clamp(hero.Position + new Int2((int)step.X, (int)step.Y)));
    }

    bool ReceivedDamageSinceLastCheck(Actor hero)
    {
        var before = lastHP;
        lastHP = hero.ActorData.HP;
        return lastHP != before;
    }

    void MoveTo(Int2 goal) => order(HeroicCardsHelper.AttractorCode, world.GetAttractorPlace(side, goal));

    /// <summary>Where the hero stands best after one of the lights has gone out.</summary>
    public static Int2 GetAttractorPosAfterTowerDestroyed(Int2 destroyedTowerPos, Int2 defaultPos) =>
        destroyedTowerPos == BattleProcessor.SECONDARY_TOWER_1_BLUE_POSITION ? new(4000, 3000)
        : destroyedTowerPos == BattleProcessor.SECONDARY_TOWER_2_BLUE_POSITION ? new(4000, 16000)
        : destroyedTowerPos == BattleProcessor.SECONDARY_TOWER_1_RED_POSITION ? new(29000, 3000)
        : destroyedTowerPos == BattleProcessor.SECONDARY_TOWER_2_RED_POSITION ? new(29000, 16000)
        : defaultPos;
}
