namespace Vantorel;

/// <summary>What the program is showing.</summary>
public enum AppState
{
    Loading = 0,
    Visit = 1,

    /// <summary>The lobby.</summary>
    VorrakBuilder = 2,

    VorrakBattle = 3,
    VorrakReplay = 4,
    BaseEditor = 5,
}
