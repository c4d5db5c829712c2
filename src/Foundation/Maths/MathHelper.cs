/*
 * Supplies float constants and an interpolation whose step is not clamped.
 */
namespace Vantorel;

public static class MathHelper
{
    public const float Pi = 3.1415927f;
    public const float HalfPi = 1.5707964f;

    public static float Lerp(double from, double to, double step) => (float)((to - from) * step + from);
}
