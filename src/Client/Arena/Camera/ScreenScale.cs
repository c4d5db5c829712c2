using Vantorel.Engine;

namespace Vorrak;

/// <summary>How much larger a small screen shows battles and their actors.</summary>
static class ScreenScale
{
    // Screens of this width in inches are small and large.
    const float MinSizeInch = 1.9f, MaxSizeInch = 4.5f;

    /// <summary>Of the arena's height, which a small screen sees a part of.</summary>
    const float BattleSizeScaleMax = 0.9f;

    // One percent of the player's own choice.
    const float ManualStep = 0.033f;

    /// <summary>From 0 on a small screen to 1 on a large one, or what the player has chosen.</summary>
    public static float Progress =>
        GraphicsSettingsTool.ChosenByHand(GraphicsSettingsTool.GRAPHICS_SCALE_STATE_KEY, GraphicsSettingsTool.MANUAL_SCALE_CURRENT_VALUE_KEY) is { } percent
            ? 1 - ManualStep * percent
            : AutoProgress;

    public static float OfBattle(float progress) => float.Lerp(BattleSizeScaleMax, 1, progress);

    public static float OfUnits(ConfigConstants constants, float progress) => float.Lerp(1 + constants.unit_max_scale / 100f, 1, progress);

    public static int UnitPercent(ConfigConstants constants) => (int)MathF.Floor((OfUnits(constants, AutoProgress) - 1) * 100);

    static float AutoProgress => Math.Clamp((Window.Width / Window.Dpi - MinSizeInch) / (MaxSizeInch - MinSizeInch), 0, 1);
}
