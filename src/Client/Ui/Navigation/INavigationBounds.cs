namespace Vantorel;

/// <summary>What holds the marker only while it is open, although it is always there.</summary>
public interface INavigationBounds
{
    bool AreOpen { get; }

    void Close();
}
