using System.Globalization;

namespace Vorrak;

/// <summary>Sums up the passes of a benchmark in two lines.</summary>
static class BenchmarkText
{
    /// <summary>Of so few passes none is left out.</summary>
    const int FewPasses = 3;

    /// <summary>Ends the present pass. Empty while no benchmark is shown.</summary>
    public static string Take()
    {
        if (!App.isInstantinated || !BenchmarkTool.BenchmarkEnabled)
            return "";
        App.get.BenchmarkTool?.Snapshot();
        // A copy: the player reads all of them.
        var passes = new SortedDictionary<int, (float Lowest, float Average)>(BenchmarkTool.PassesInfo);
        if (BenchmarkTool.LastPass())
        {
            App.get.BenchmarkTool?.ShowResults();
            // The worst and the best one say more about the machine's other work than about the game.
            if (passes.Count > FewPasses)
            {
                passes.Remove(passes.MinBy(pass => pass.Value.Lowest).Key);
                passes.Remove(passes.MaxBy(pass => pass.Value.Lowest).Key);
            }
        }
        var figures = passes.Values.DefaultIfEmpty();
        return string.Format(CultureInfo.InvariantCulture, "1% lowest FPS: {0:00.00}\nAvg FPS: {1:00.00}", figures.Average(pass => pass.Lowest),
            figures.Average(pass => pass.Average));
    }
}
