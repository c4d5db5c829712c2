using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells those who count events of what goes wrong. A fault may come back in each frame, so only the first lines are told.</summary>
sealed class wzGALogger : wzLogInterface
{
    const int MostLines = 100;

    int told;

    /// <summary>There is one, however often the game starts anew.</summary>
    public static void Start()
    {
        wzLog.Provider.RemoveLoggerClass(typeof(wzGALogger));
        var logger = new wzGALogger();
        wzLog.RegisterLog(wzLogLevels.ERROR, logger);
        wzLog.RegisterLog(wzLogLevels.FATAL, logger);
    }

    // Any thread may log, but only the main one counts.
    public void log(wzLogLevels log_level, string message)
    {
        if (told >= MostLines)
            return;
        told++;
        Routines.Post(() =>
        {
            if (StatUtils.isInstantinated && !StatUtils.DisableStats)
                StatUtils.get.Outside.ErrorEvent(log_level == wzLogLevels.FATAL, message);
        });
    }
}
