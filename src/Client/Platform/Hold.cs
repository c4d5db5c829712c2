namespace Vantorel;

/// <summary>
/// Somebody's hold on a thing that several can hold up, each kind of thing having a class of its own. It is held up until all holds have ended; nobody
/// ends what others have begun.
/// </summary>
public abstract class Hold<T> : IDisposable where T : Hold<T>, new()
{
    bool isOver;

    public static bool IsAny => Holds.Count > 0;

    /// <summary>True whenever somebody begins, false when nobody is left.</summary>
    public static News<bool> Changed => Registry.instance.Changed;

    static HashSet<Hold<T>> Holds => Registry.instance.Holds;

    /// <summary>For as long as something runs: <c>using (BarHold.Now())</c>.</summary>
    public static T Now()
    {
        var hold = new T();
        hold.Begin();
        return hold;
    }

    public void Begin()
    {
        if (!isOver && Holds.Add(this))
            Changed.Tell(true);
    }

    /// <returns>Whether it had begun.</returns>
    public bool End()
    {
        if (!Holds.Remove(this))
            return false;
        if (!IsAny)
            Changed.Tell(false);
        return true;
    }

    /// <summary>Ends it for good: what its owner has set going may come to its end when he has gone.</summary>
    public void Dispose()
    {
        isOver = true;
        End();
    }

    /// <summary>For the thing itself, when it begins anew.</summary>
    protected static void Forget()
    {
        Holds.Clear();
        Changed.Tell(false);
    }

    sealed class Registry : ClassSingleton<Registry>
    {
        public HashSet<Hold<T>> Holds { get; } = [];
        public News<bool> Changed { get; } = new();
    }
}
