namespace Vantorel;

/// <summary>How soon a command must reach the server.</summary>
public enum ActionType
{
    dry = 0,
    auto = 1,
    server = 2,
    user = 3,
    fast = 4,
}
