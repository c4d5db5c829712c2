namespace Vorrak;

/// <summary>What the ground of a path cell is. From <see cref="border"/> on, nothing can be deployed there.</summary>
public enum CellType
{
    empty = 0,
    roadL = 1,
    roadR = 2,
    border = 16,
    kingL = 17,
    kingR = 18,
    river = 32,
}
