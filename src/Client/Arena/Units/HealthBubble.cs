using System.Numerics;

namespace Vorrak;

/// <summary>
/// The health bar of one view. The others' have it from the start, and the player's own crew and lights from the first scratch. At first only
/// its plate is seen, but for the side lights.
/// </summary>
sealed class HealthBubble(ArenaViewControllerBase view)
{
    const int FromHeavy = 800;

    /// <summary>Swarm folk are that small in the rules. Their hit points grow with their level.</summary>
    const int SwarmRadius = 350;

    /// <summary>Between the top of a body and the middle of its bar, in metres.</summary>
    const float Gap = 0.2f;

    /// <summary>
    /// In a battle, a metre along the field is as high on the screen as so many metres of height. So brims and petals reach higher than their tops, and a bar
    /// on them would be red on red.
    /// </summary>
    const float Slope = 1.08f;

    ProgressBblArenaMgr.ProgressBarBubble? bar;
    bool comesWithFirstHit;

    public void Deploy(ActorViewData record)
    {
        var config = record.ActorObj.Properties;
        if (!config.IsBuilding && !config.IsUnit)
            return;
        comesWithFirstHit = !MainRendererHelper.IsReplay && !record.ActorObj.IsEnemy && !record.ActorObj.IsMainTower() && Left(record) == 1;
        if (!comesWithFirstHit && config.Hitpoints > 0)
            Create(record);
    }

    public void Show(ActorViewData record, int hp, float relative)
    {
        if (comesWithFirstHit)
            Create(record);
        // Under a dome that came later he is as well as before, and that much harder to beat.
        var under = record.ActorObj.ActorData.HasShield ? record.ActorObj.ActorData.ShieldedHP : 0;
        if (under > 0)
            (hp, relative) = (hp + under, Math.Min(1, (hp + under) / (float)Math.Max(1, record.MaxHP_OnActorCreated)));
        if (bar != null)
            (bar.ProgressIsShown, bar.CurrentValue, bar.HP) = (true, relative, hp);
    }

    public void Blink() => bar?.NeedStartBlink = true;
    public void MarkAggro(bool on) => bar?.AgroIconIsShown = on;

    /// <param name="crowding">How many others are around, from 0 to 1.</param>
    public void MoveTo(Vector3 position, float crowding)
    {
        // Whoever shrinks in a crowd takes his bar along.
        if (bar != null)
            (bar.WorldPos, bar.HeightOffset, bar.Crowding) = (position, HeightOf(bar.Type), crowding);
    }

    /// <summary>It stays, empty, until the view is given back.</summary>
    public void Empty()
    {
        if (bar != null)
            (bar.CurrentValue, bar.HP) = (0, 0);
    }

    public void Release()
    {
        if (bar != null)
            ProgressBblArenaMgr.instance.UnregistryProgressBarBubble(bar);
        bar = null;
    }

    void Create(ActorViewData record)
    {
        if (bar != null)
            return;
        var actor = record.ActorObj;
        var type = actor.IsMainTower() ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.TOWER_MAIN
            : actor.IsSecondaryTower() ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.TOWER_SIDE
            : record.MaxHP >= FromHeavy ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_HEAVY
            : actor.Properties.CollisionRadius > SwarmRadius ? ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_MID
            : ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.MAP_LITE;
        bar = ProgressBblArenaMgr.instance.CreateAndRegistryProgressBarBubble(view.MoveTransform.Position, type, actor.IsEnemy, HeightOf(type), Left(record));
        bar.ProgressIsShown = actor.IsSecondaryTower() || bar.CurrentValue < 1;
        bar.Lvl = actor.Properties.VisualLevel(RulesContext.Client.Application.IsLevelByRarityOn);
        bar.HP = actor.ActorData.HP;
    }

    // Who comes late to a battle finds some who are hurt already.
    static float Left(ActorViewData record) => Math.Min(1, record.ActorObj.ActorData.HP / (float)Math.Max(1, record.MaxHP));

    float HeightOf(ProgressBblArenaMgr.PROGRESS_TYPE_ENUM type)
    {
        if (view.BblProgressHeightOffset != 0)
            return view.BblProgressHeightOffset;
        // The bar of a light lies on its roof, where it is in nobody's way.
        var isLight = type >= ProgressBblArenaMgr.PROGRESS_TYPE_ENUM.TOWER_MAIN && view is not ArenaUnitViewController;
        return ((isLight ? view.BodyTop : view.BodyCrest(Slope)) + Gap) * VorrakCamera.ActorDpiSizeScale;
    }
}
