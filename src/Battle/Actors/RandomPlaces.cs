namespace Vorrak;

/// <summary>A series of random places around an actor. It is known by its seed, so a checkpoint only needs to know how many were taken.</summary>
sealed class RandomPlaces(int seed, int range)
{
    MersenneTwister random = new((uint)seed);
    int drawn;

    /// <summary>The place with this number in the series, counted from 0.</summary>
    public Int2 Draw(int number)
    {
        if (number < drawn)
            (random, drawn) = (new((uint)seed), 0);
        while (drawn < number)
            Next();
        return Next();
    }

    Int2 Next()
    {
        drawn++;
        var (angle, distance) = (random.Next(0, 360), random.Next(0, range));
        return new(Trigonometry.MultiplyBySine(angle, distance), Trigonometry.MultiplyByCosine(angle, distance));
    }
}
