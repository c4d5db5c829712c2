using System.Numerics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Vantorel.Engine;

/// <summary>
/// Has the code translated on another thread that the last start needed, as the runtime has listed it in the game's folder, and lists it anew for the next.
/// </summary>
public sealed class LastStart : IDisposable
{
    const string ListName = "start.code", SumName = "start.sum";

    // After twelve the runtime would write its list by itself, and nobody would know when it is done.
    static readonly TimeSpan Length = TimeSpan.FromSeconds(10);

    readonly string list, sum;
    readonly Timer? end;
    bool isOver;

    public LastStart(string folder)
    {
        (list, sum) = (Path.Combine(folder, ListName), Path.Combine(folder, SumName));
        try
        {
            // The runtime trusts what it reads: a damaged list would end this start and every later one.
            if (!IsWhole())
                File.Delete(list);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            wzLog.Warn(this, $"This start goes without the last one's list: {e.Message}");
            return;
        }
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile(ListName);
        end = new Timer(_ => Dispose(), null, Length, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Writes the list, if the start has not been over for long.</summary>
    public void Dispose()
    {
        if (end == null)
            return;
        lock (end)
        {
            if (isOver)
                return;
            isOver = true;
            end.Dispose();
            ProfileOptimization.StartProfile(null);
            try
            {
                if (File.Exists(list))
                    File.WriteAllText(sum, SumOfList());
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                wzLog.Warn(this, $"The next start will be slower: {e.Message}");
            }
        }
    }

    bool IsWhole() => File.Exists(list) && File.Exists(sum) && File.ReadAllText(sum) == SumOfList();

    string SumOfList()
    {
        var bytes = File.ReadAllBytes(list);
        var check = (uint)bytes.Length;
        foreach (var number in MemoryMarshal.Cast<byte, ulong>(bytes))
            check = BitOperations.Crc32C(check, number);
        foreach (var rest in bytes.AsSpan(bytes.Length & ~7))
            check = BitOperations.Crc32C(check, rest);
        return $"{check:x8}";
    }
}
