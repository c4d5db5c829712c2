namespace Vantorel;

/// <summary>Keeps the player's replays, and the cameras through which one is watched. There are neither yet.</summary>
public sealed class ReplayHelper : ClassSingleton<ReplayHelper>
{
    /// <summary>The player has fought since the server was last asked for his replays.</summary>
    public bool dirty { get; set; } = true;

    /// <summary>What the next battle view plays back instead of a battle; it takes it from here.</summary>
    public SyncData.Replay? ActualReplay { get; set; }

    public void SelectReplayCamera(int replay_num) => wzLog.InfoOnce(nameof(ReplayHelper), "There are no cameras for replays yet.");

    /// <summary>False when no camera is selected.</summary>
    public bool StartCameraFlyBy() => false;

    /// <summary>Ends the flight of that camera, if there is one.</summary>
    public void StopCinematicReplay() { }
}
