namespace Vorrak;

/// <summary>
/// Leads a bot's hero, who fights where everybody can see him: against whoever has come across, else close behind his own crew. With nobody to fight or
/// to follow he stands in for a fallen light.
/// </summary>
sealed class BotHero(BattleProcessor battle, ActorSide side, Action<int, Int2> order)
{
    /// <summary>Seconds between two moves.</summary>
    const float MOVE_PAUSE = 2;

    /// <summary>Nearer places are not worth a walk, during which his ability rests.</summary>
    const int ShortestWalk = 1500;

    /// <summary>With less of his health, in percent, he stays at home.</summary>
    const int FitForCrossing = 50;

    // Places as his own side sees them, with its back line at 0. Beyond these the other player's screen would cover him with names and the clock.
    const int Rearmost = 6500, Foremost = 21000, Outermost = 2500;

    /// <summary>The own half with the bridges.</summary>
    const int Home = 17000;

    const int BetweenLightAndGap = 1500;

    static readonly Int2 inFrontOfAllLights = new(8500, MapData.MIDDLE_VERTICAL);

    readonly AI world = battle.AIInst;
    float nextMove;

    /// <param name="now">In seconds.</param>
    /// <param name="stays">He fights from where he woke.</param>
    public void Update(float now, bool stays)
    {
        if (world.CanSetUseAbility((int)side))
            order(HeroicCardsHelper.AbilityCode, default);
        if (stays || now < nextMove || world.MainActor((int)side) is not { ActorData: { Activated: true, Dead: false } } hero || !hero.IsHero()
            || hero.AttackingActor() is not { } weapon)
            return;
        var goal = ChoosePlace(hero, weapon);
        goal = new(Math.Clamp(goal.x, Rearmost, Foremost), Math.Clamp(goal.y, Outermost, MapData.Y_SIZE - Outermost));
        if (goal.GetDistanceSquared(FromOwnSide(hero.Position)) < ShortestWalk * ShortestWalk)
            return;
        nextMove = now + MOVE_PAUSE;
        order(HeroicCardsHelper.AttractorCode, world.GetAttractorPlace(side, FromOwnSide(goal)));
    }

    Int2 ChoosePlace(Actor hero, Actor weapon)
    {
        // Near enough to hit for a while whoever moves on.
        var distance = weapon.Properties.AttackRange / 2;
        if (FindOpponent(hero, weapon) is { } opponent)
        {
            var back = FromOwnSide(hero.DeployPos) - opponent;
            back.SetLength(distance, cutOnly: false);
            return opponent + back;
        }
        if (IsFitForCrossing(hero) && FindForemostOfCrew(hero) is { } crew)
            return crew - new Int2(distance, 0);
        var fallen = world.SecondaryTowers.Find(tower => tower.Side == side && tower.ActorData.Dead);
        return fallen == null ? inFrontOfAllLights : FromOwnSide(fallen.Position) + new Int2(BetweenLightAndGap, 0);
    }

    /// <summary>The nearest one on the own half whom he can hit.</summary>
    Int2? FindOpponent(Actor hero, Actor weapon)
    {
        Int2? nearest = null;
        var here = FromOwnSide(hero.Position);
        foreach (var actor in world.Bodies(side.Opponent()))
            if (FromOwnSide(actor.Position) is { x: <= Home } place && !actor.ActorData.Dead && weapon.IsValidTarget(actor, damaging: false)
                && (nearest == null || place.GetDistanceSquared(here) < nearest.Value.GetDistanceSquared(here)))
                nearest = place;
        return nearest;
    }

    Int2? FindForemostOfCrew(Actor hero)
    {
        Int2? foremost = null;
        foreach (var actor in world.Bodies(side))
            if (actor != hero && actor is { Properties.IsUnit: true, ActorData: { Dead: false, AttachedToParent: false } }
                && FromOwnSide(actor.Position) is var place && place.x > (foremost ?? inFrontOfAllLights).x)
                foremost = place;
        return foremost;
    }

    // A shield hides how he is.
    static bool IsFitForCrossing(Actor hero) =>
        (hero.ActorData.HasShield ? hero.ActorData.ShieldedHP : hero.ActorData.HP) * 100L >= hero.Properties.Hitpoints * (long)FitForCrossing;

    Int2 FromOwnSide(Int2 place) => side == ActorSide.b ? place : new(MapData.X_SIZE - place.x, MapData.Y_SIZE - place.y);
}
