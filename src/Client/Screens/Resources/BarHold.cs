namespace Vorrak;

/// <summary>
/// One screen's hold on the resource bar: what is to fly there is not to be counted there before. The bar follows the player's world again once
/// all holds have ended.
/// </summary>
sealed class BarHold : Hold<BarHold>
{
    /// <summary>It ends at the latest when the screen goes.</summary>
    public static BarHold On(ToolBase screen)
    {
        var hold = new BarHold();
        screen.Subscribe(hold.Begin, hold.Dispose);
        return hold;
    }

    /// <summary>The bar itself begins anew.</summary>
    public static void EndAll() => Forget();
}
