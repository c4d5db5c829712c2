namespace Vantorel;

/// <summary>What became of a batch.</summary>
public enum QueueStatus
{
    InQueue = 0,
    Executing = 1,
    Completed = 2,
    Failed = 3,
}

/// <summary>Takes a completed exchange. Returns the job that goes on with it, if one does; the next answer ends that job.</summary>
public delegate Job? CallbackSync(SyncData? response, QueueStatus status);
