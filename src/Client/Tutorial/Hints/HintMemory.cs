using Vantorel.Engine;

namespace Vantorel;

/// <summary>What this run of the program remembers of the lobby's hints, so that none of them nags.</summary>
sealed class HintMemory : ClassSingleton<HintMemory>
{
    const float ShowAgainInterval = 300;

    readonly Dictionary<int, (double Time, string? Session)> seen = [];

    public bool OnlyArrow { get; set; }

    /// <summary>Of the next choice alone; otherwise the configuration says how long a hint waits.</summary>
    public float? Delay { get; set; }

    public void Remember(int step) => seen[step] = (Clock.RealNow, LibModel.Instance.Session.SessionId);

    /// <param name="checkSession">Once in a session is enough.</param>
    public bool MayShow(int step, bool checkSession) => !seen.TryGetValue(step, out var last)
        || Clock.RealNow - last.Time > ShowAgainInterval && !(checkSession && last.Session == LibModel.Instance.Session.SessionId);

    public void Forget() => seen.Clear();
}
