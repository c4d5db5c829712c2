namespace Vorrak;

/// <summary>One scheduled step of an actor: where it is, what it does, and at which tick it decides again.</summary>
public struct ActorState(Int2 destination, Int2 destinationPrevious, int tick, int tickPrevious, AILogicalState logicalState,
    AILogicalState logicalStatePrevious, double m)
{
    /// <summary>The actor's position.</summary>
    public Int2 Destination = destination;

    /// <summary>The way from the last step to this one.</summary>
    public Int2 Velocity = destination - destinationPrevious;
    public Int2 DestinationPrevious = destinationPrevious;

    /// <summary>The tick of the next decision.</summary>
    public int Tick = tick;
    public int TickPrevious = tickPrevious;

    /// <summary>How strongly the last collision pushed; only the battle log shows it.</summary>
    public double _debugLastM = m;

    public AILogicalState LogicalState = logicalState;
    public AILogicalState LogicalStatePrevious = logicalStatePrevious;
}
