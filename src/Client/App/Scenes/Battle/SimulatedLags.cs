namespace Vorrak;

/// <summary>For testers: now and then takes a battle without a server back to its checkpoint, as a late command would.</summary>
sealed class SimulatedLags
{
    const string Reason = "SIMULATE_LAGS";
    const int PercentOfFrames = 2;

    /// <summary>Where the battle stood when it was last taken back, and how it looked there.</summary>
    (int Tick, ulong Hash) left;

    public void Step(BattleProcessor battle, Random chance)
    {
        var world = battle.AIInst;
        if (world.CheckPointTick == 0 || left.Tick > world.CheckPointTick && left.Tick < world.CurrentTick)
            battle.BackupManager.Backup();
        if (world.CurrentTick == left.Tick && left.Tick > 0)
        {
            if (battle.Hash() != left.Hash)
                wzLog.Error(this, $"DX RESTORE CHECK {left.Tick}");
        }
        else if (world.CheckPointTick > 0 && chance.Next(100) < PercentOfFrames)
        {
            left = (world.CurrentTick, battle.Hash());
            battle.BackupManager.RestoreBackup(Reason);
            battle.CatchUpTo(left.Tick);
        }
    }
}
