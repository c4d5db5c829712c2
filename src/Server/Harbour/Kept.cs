namespace Vantorel;

/// <summary>Something that takes long to work out, and is kept for a while however many ask for it.</summary>
/// <param name="now">In seconds, on a clock that nobody sets.</param>
sealed class Kept<T>(Func<T> make, Func<double> now, double seconds) where T : class
{
    T? value;
    double till;

    public T Value
    {
        get
        {
            if (value == null || now() >= till)
                (value, till) = (make(), now() + seconds);
            return value;
        }
    }

    /// <summary>It has changed so much that the next who asks gets a new one.</summary>
    public void Forget() => value = null;
}
