namespace Vantorel;

/// <summary>What testers can switch.</summary>
public static class DebugTool
{
    /// <summary>Forms stand still once they are open.</summary>
    public static bool disableAnimators;

    /// <summary>Bots play by themselves, without a sound.</summary>
    public static bool AUTOPLAY;

    /// <summary>Bots learn, without a sound.</summary>
    public static bool TeachBots;

    // The test of what sound costs.
    public static bool RandomSound = true, sound_3d = true;
    public static float sound_delay = 1;

    /// <summary>All health bars tell their hit points.</summary>
    public static bool ForceUnitHP;
}
