namespace Vantorel;

/// <summary>
/// Something that the server does again and again, whatever players want. One that fails rests for a while, and keeps neither the others nor the players
/// waiting.
/// </summary>
/// <param name="rest">In seconds.</param>
sealed class Errand(Action step, double rest = 1)
{
    readonly LogShare log = new(warnings: 20);
    double restsTill;

    /// <param name="now">In seconds.</param>
    public void Run(double now)
    {
        if (now < restsTill)
            return;
        try
        {
            step();
        }
        catch (Exception e)
        {
            restsTill = now + rest;
            // Of itself the store tells once.
            if (!e.TellsOfStore() && log.Fit(wzLogLevels.ERROR, $"{e}") is { } line)
                wzLog.Error(this, line);
        }
    }
}
