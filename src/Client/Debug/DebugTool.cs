namespace Vantorel;

/// <summary>What testers can switch.</summary>
public static class DebugTool
{
    /// <summary>Forms stand still once they are open.</summary>
    public static bool disableAnimators;
}
