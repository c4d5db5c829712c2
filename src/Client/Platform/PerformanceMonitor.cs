using Vantorel.Engine;

namespace Vantorel;

/// <summary>How well the machine keeps up with the game. One slow moment makes the verdict worse; only a long fast time makes it better.</summary>
public sealed class PerformanceMonitor : MonoSingleton<PerformanceMonitor>
{
    const int High = 0, Low = 2;
    const int FPS_TO_INCREASE_STATUS_LEVEL = 18, FPS_TO_DECREASE_STATUS_LEVEL = 29;

    public enum BatteryStatus { unknown, ok, low }

    /// <summary>More fast moments than these, one after the other, are a long fast time.</summary>
    const int PERF_DECREASE_COUNTER = 10;

    /// <summary>In milliseconds.</summary>
    const int MIN_TIME_SCENE_ACTIVE_TO_START_UPDATING_PERFORMANCE = 10000;

    /// <summary>In percent.</summary>
    const int LowChargeLevel = 15;

    const string LastStatus = GlobalConstants.PlayerKeys.LAST_PERFORMANCE_STATUS_KEY;

    int fastMoments, status;

    [Given] public News StatusChanged { get; } = new();

    /// <summary>0 for a fast machine, 1 for a middling one, 2 for a slow one.</summary>
    public int CurrentStatus
    {
        get => status;
        set
        {
            if (value == status)
                return;
            status = value;
            StatusChanged.Tell();
        }
    }

    /// <summary>Off while the world is fetched: the rates of that time say nothing about the machine.</summary>
    public bool ChangeStatusInUpdateStatus { get; set; } = true;

    /// <summary>The server's time at which the present scene stood; null while none does. A young scene says nothing about the machine either.</summary>
    public long? SceneLoadedTime { get; set; }

    /// <summary>Goes on from the verdict of the last run; nobody is told of it as news.</summary>
    public void LoadLastPerformanceStatus()
    {
        if (PlayerPrefsManager.HasKey(LastStatus))
            status = Math.Clamp(PlayerPrefsManager.GetInt(LastStatus), High, Low);
    }

    public void SaveLastPerformanceStatus() => PlayerPrefsManager.SetInt(LastStatus, status);

    /// <summary>How many bots, and how many animations at once, the machine can take.</summary>
    [Given] public int MaxBots => CurrentStatus switch { High => 10, Low => 1, _ => 2 };

    [Given] public int AnimationsAllowedForCurrentPerformance => CurrentStatus switch { High => int.MaxValue, Low => 2, _ => 5 };

    /// <summary>In percent, as last asked for; -1 when it is unknown.</summary>
    public int BatteryLevel { get; private set; } = -1;

    public BatteryStatus GetChargeStatus()
    {
        BatteryLevel = Device.Battery is >= 0 and var level ? (int)MathF.Round(level * 100) : -1;
        return BatteryLevel switch { < 0 => BatteryStatus.unknown, < LowChargeLevel => BatteryStatus.low, _ => BatteryStatus.ok };
    }

    /// <summary>Takes the rate of the last two seconds.</summary>
    public void UpdateStatus(float averageFps)
    {
        if (!ChangeStatusInUpdateStatus || SceneLoadedTime is not { } loaded
            || RulesContext.Client.ServerTime() - loaded < MIN_TIME_SCENE_ACTIVE_TO_START_UPDATING_PERFORMANCE)
            return;
        if (DeviceFeatures.IsLowMemoryDevice)
            CurrentStatus = Low;
        else if (averageFps > FPS_TO_DECREASE_STATUS_LEVEL && CurrentStatus > High)
        {
            if (++fastMoments <= PERF_DECREASE_COUNTER)
                return;
            CurrentStatus--;
            wzLog.Debug(this, $"Performance status decreased to {CurrentStatus}");
        }
        else if (averageFps < FPS_TO_INCREASE_STATUS_LEVEL && CurrentStatus < Low)
        {
            CurrentStatus++;
            wzLog.Debug(this, $"Performance status increased to {CurrentStatus}");
        }
        fastMoments = 0;
    }
}
