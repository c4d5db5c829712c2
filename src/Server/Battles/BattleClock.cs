namespace Vantorel;

/// <summary>
/// The seconds by which battles run. They stand still while the whole machine does, or has no time for the server: nobody could see anything of their
/// evening. The server's thread looks here once a second at least.
/// </summary>
/// <param name="source">Seconds of any clock.</param>
/// <param name="uptime">Real seconds.</param>
sealed class BattleClock(Func<double> source, Func<double> uptime)
{
    public const double LongestPause = 2;

    double last = source(), looked = uptime(), stoodStill;

    public double Now
    {
        get
        {
            var (now, look) = (source(), uptime());
            if (look - looked > LongestPause)
                stoodStill += now - last;
            (last, looked) = (now, look);
            return now - stoodStill;
        }
    }
}
