using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What a Captain looks and aims at. Two of them are equal when they mean the same.</summary>
public abstract record ArenaHeroFocusTarget
{
    public abstract Vector3 WorldPosition { get; }
    public abstract bool CanTargeting { get; }
}

/// <summary>Somebody on the field.</summary>
public sealed record ArenaHeroFocusTargetOnActor(Actor Actor, MainRenderer Renderer) : ArenaHeroFocusTarget
{
    ArenaViewControllerBase? view;

    /// <summary>Where hits on him land, or where he stands as long as he can't be seen.</summary>
    public override Vector3 WorldPosition =>
        (view ??= Renderer.Alive() ? Renderer.GetArenaViewControllerBaseByActor(Actor) : null)?.GetDamagePoint()
        ?? MovingState.GetConvertedVectorFromInt2(Actor.Position);

    public override bool CanTargeting => !Actor.ActorData.Dead && !Actor.ActorData.Invisible;

    public bool Equals(ArenaHeroFocusTargetOnActor? other) => other?.Actor == Actor;
    public override int GetHashCode() => Actor.GetHashCode();
}

[Given]
public sealed record ArenaHeroFocusTargetOnPosition(Vector3 Position) : ArenaHeroFocusTarget
{
    public override Vector3 WorldPosition => Position;
    public override bool CanTargeting => true;
}

/// <summary>A card that the player holds over the field.</summary>
public sealed record ArenaHeroFocusTargetOnGhost(CardGroupGhostView Ghost) : ArenaHeroFocusTarget
{
    public override Vector3 WorldPosition => Ghost.LastWorldPos;
    public override bool CanTargeting => !Ghost.IsReleased;

    public bool Equals(ArenaHeroFocusTargetOnGhost? other) => other?.Ghost.Hash == Ghost.Hash;
    public override int GetHashCode() => Ghost.Hash;
}
