namespace Vorrak;

/// <summary>
/// One screen's hold on the resource bar: what is to fly there is not to be counted there before. The bar follows the player's world again once
/// all holds have ended.
/// </summary>
sealed class BarHold : Hold<BarHold>
{
    /// <summary>The bar itself begins anew.</summary>
    public static void EndAll() => Forget();
}
