namespace Vantorel;

/// <summary>What a list on the screen shows in one of its rows.</summary>
public interface IScrollItemData
{
    /// <summary>By which a list can find the row.</summary>
    string? Name { get; }
}
