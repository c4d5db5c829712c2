namespace Vorrak;

/// <summary>How a search weighs the ground.</summary>
public enum PathFindingMode
{
    NORMAL = 0,

    /// <summary>For those who jump: the river is ground like any other.</summary>
    IGNORE_RIVER = 1,

    /// <summary>For heroes: roads are hardly better than grass.</summary>
    OFFROAD = 2,
}
