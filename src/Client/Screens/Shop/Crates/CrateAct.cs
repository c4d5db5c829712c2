namespace Vorrak;

/// <summary>What happens on the stage of a crate, in this order. One whose contents the player already has begins with the opening.</summary>
public enum CrateAct
{
    /// <summary>It comes, and its board rises.</summary>
    Coming,

    /// <summary>The board tells what it holds.</summary>
    Told,

    /// <summary>One thing after the other comes out.</summary>
    Opening,

    /// <summary>All is in its place.</summary>
    Emptied,

    Leaving,
}
