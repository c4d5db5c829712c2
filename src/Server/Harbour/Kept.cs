namespace Vantorel;

/// <summary>
/// Something that takes long to work out, and is kept for a while however many ask for it: the longer it takes, the longer. In a small harbour
/// everybody sees the newest, and in a large one nobody waits.
/// </summary>
/// <param name="now">In seconds, on a clock that nobody sets.</param>
sealed class Kept<T>(Func<T> make, Func<double> now) where T : class
{
    /// <summary>The part of the server's time that goes into it is one in so many.</summary>
    const int Share = 500;

    /// <summary>In seconds.</summary>
    const double Longest = 60;

    T? value;
    double till;

    public T Value
    {
        get
        {
            if (value != null && now() < till)
                return value;
            var start = now();
            value = make();
            till = now() + Math.Min(Longest, Share * (now() - start));
            return value;
        }
    }

    /// <summary>It has changed so much that the next who asks gets a new one.</summary>
    public void Forget() => value = null;
}
