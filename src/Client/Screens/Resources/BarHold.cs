namespace Vorrak;

/// <summary>
/// One screen's hold on the resource bar: what is to fly there is not to be counted there before. The bar follows the player's world again once
/// all holds have ended; nobody ends what others have begun.
/// </summary>
sealed class BarHold : IDisposable
{
    bool isOver;

    public static bool IsAny => Holds.Count > 0;

    static HashSet<BarHold> Holds => Registry.instance.Holds;

    /// <summary>For as long as a command runs: <c>using (BarHold.Now())</c>.</summary>
    public static BarHold Now()
    {
        var hold = new BarHold();
        hold.Begin();
        return hold;
    }

    /// <summary>The bar itself begins anew.</summary>
    public static void EndAll() => Holds.Clear();

    public void Begin()
    {
        if (!isOver)
            Holds.Add(this);
    }

    /// <returns>Whether it had begun.</returns>
    public bool End() => Holds.Remove(this);

    /// <summary>Ends it for good. A purchase may still come to its end when the screen that wanted it has gone.</summary>
    public void Dispose()
    {
        isOver = true;
        End();
    }

    sealed class Registry : ClassSingleton<Registry>
    {
        public HashSet<BarHold> Holds { get; } = [];
    }
}
