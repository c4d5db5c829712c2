namespace Vorrak;

/// <summary>Keeps the last checkpoint of a battle: its world and both sides' cards, which only make sense together.</summary>
/// <param name="dontBackup">For replays, which never go back.</param>
public sealed class BackupManager(AI ai, CardDeployManager blueCardManager, CardDeployManager redCardManager, bool dontBackup)
{
    public const int MAX_TICKS_BETWEEN_BACKUPS = 30;

    bool hasBackup;

    /// <summary>A checkpoint was taken.</summary>
    public event Action? Saved;

    /// <summary>The battle went back to its checkpoint.</summary>
    public event Action? Restored;

    /// <summary>Takes a checkpoint, unless the last one is younger than that.</summary>
    public void Backup(int leastAge = MAX_TICKS_BETWEEN_BACKUPS)
    {
        if (dontBackup || hasBackup && ai.CurrentTick - leastAge < ai.CheckPointTick)
            return;
        hasBackup = true;
        ai.Checkpoint();
        blueCardManager.SaveBackup();
        redCardManager.SaveBackup();
        Saved?.Invoke();
    }

    public void RestoreBackup(string reason)
    {
        if (!hasBackup)
        {
            Log("RESTORE FAILED: no BACKUP", reason);
            return;
        }
        Log("RESTORE started:", reason);
        blueCardManager.EnergyMgr.ResetReservedEnergy();
        redCardManager.EnergyMgr.ResetReservedEnergy();
        ai.RestoreCheckpoint();
        blueCardManager.Restore();
        redCardManager.Restore();
        Log("RESTORE done:", reason);
        Restored?.Invoke();
    }

    void Log(string what, string reason) =>
        wzLog.Debug(this, $"{what} CurrentTick {ai.CurrentTick} CheckPointTick {ai.CheckPointTick} reason {reason}");
}
