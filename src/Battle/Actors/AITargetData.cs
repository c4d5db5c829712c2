namespace Vorrak;

/// <summary>What an actor aims at: another actor, a fixed point, or both.</summary>
/// <param name="validTarget">Whether the point counts as a target without a live actor.</param>
public struct AITargetData(Actor? owner, Actor? target, Int2? position, bool validTarget)
{
    public Actor? Owner = owner;
    public Actor? Actor = target;

    /// <summary>Whom it aimed at after the last look around.</summary>
    public Actor? LastActor = target;

    readonly Int2? _position = position;
    internal readonly bool _validTarget = validTarget;

    public readonly Int2 Position =>
        _position ?? Actor?.ActorData.NextState.Destination
        ?? (Owner != null && Owner.AIOwner.Context.Fixes.TARGET_DEFAULT_POS_FIX ? Owner.ActorData.NextState.Destination : default);

    public readonly bool IsValid => IsValidActor(Actor) || _validTarget;

    /// <summary>Alive, also after all the damage that is already on its way.</summary>
    public static bool IsValidActor(Actor? actor) =>
        actor != null && !actor.ActorData.Dead && (actor.ActorData.HasShield || actor.ActorData.NextHP > 0);

    internal readonly void AddTo(ref StateHash hash)
    {
        hash.Add(Owner != null);
        hash.Add(Actor);
        hash.Add(LastActor);
        hash.Add(_position);
        hash.Add(_validTarget);
    }
}
