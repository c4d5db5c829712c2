namespace Vorrak;

/// <summary>How an actor enters the battle, beside who it is and where. What is left out is as usual.</summary>
public readonly record struct Entrance
{
    public Actor? Target { get; init; }

    /// <summary>What it aims at when there is no target, or beside it.</summary>
    public Int2? TargetPosition { get; init; }

    public EnergyManager? EnergyManager { get; init; }

    /// <summary>The player has already seen it come, as the ghost of his card.</summary>
    public bool UseTeleportationWithGhost { get; init; }

    /// <summary>Makes its first decision at once.</summary>
    public bool ZeroActivation { get; init; }

    /// <summary>Who launched, spawned or carries it.</summary>
    public Actor? Parent { get; init; }

    /// <summary>How much later than usual its first decision comes.</summary>
    public int DeployTickOffset { get; init; }

    /// <summary>In thousandths of a point.</summary>
    public int EnergyCost { get; init; }

    public Int2? Direction { get; init; }

    /// <summary>A projectile starts here and not at its launcher's edge.</summary>
    public bool ExactDeployPos { get; init; }

    public RarityType Rarity { get; init; }

    /// <summary>Nobody makes room for it, though it is a unit or a building.</summary>
    public bool DoNotAddToPhysics { get; init; }

    /// <summary>The parts of the hero that it is, or belongs to.</summary>
    public HeroData? HeroData { get; init; }
}
