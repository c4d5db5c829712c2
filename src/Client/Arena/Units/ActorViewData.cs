using Vantorel.Engine;

namespace Vorrak;

/// <summary>What the main renderer remembers about one actor of the battle and the view that shows it.</summary>
public sealed class ActorViewData
{
    /// <summary>After a step back of the battle another object can stand for the same actor.</summary>
    public Actor ActorObj { get; internal set; } = null!;

    /// <summary>The view's object, out of the pool, and the code by which it was asked for; null after its release.</summary>
    public SceneObject? GameObj;
    public string? GameObjCode;

    /// <summary>The other side's own template was asked for.</summary>
    public bool HasUseEnemySuffixInPrefab;

    /// <summary>Null for a template without a view, and after its release.</summary>
    public ArenaViewControllerBase? ViewController;

    // What the view was told last.
    public Actor? LastFocusTargetActor;
    public StateType LastState;
    public int HPOnPrevTick;
    public bool HasShieldOnPrevTick, HasChargeStateOnPrevTick, HasFreezedPrevTick;

    /// <summary>The tick of the actor's state when it was last looked at.</summary>
    public int LastStateFinalTick;

    /// <summary>What hit points are measured by: those of the shield while it holds.</summary>
    public int MaxHP;
    public int MaxHP_OnActorCreated;

    /// <summary>Of bullets: where the flight began, where it was seen when the tick began, and where it is now.</summary>
    public Int2 BulletLogicStartPosition, BulletLogicTickPosition, CurrentBulletLogicPosition;

    /// <summary>The last frame in which its actor was found in the world.</summary>
    internal int SeenInFrame;
}
