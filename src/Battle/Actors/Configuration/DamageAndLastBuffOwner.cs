namespace Vorrak;

/// <summary>What the buffs of an actor take from it in one tick, and whose buff was counted last.</summary>
public readonly record struct DamageAndLastBuffOwner(int Damage, Actor? LastOwner);
