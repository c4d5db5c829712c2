using Vantorel.Engine;

namespace Vantorel;

/// <summary>Plays the battles of a benchmark one after the other, each from the same chance and with a picture that does not adapt itself.</summary>
sealed class BenchmarkRun(App app)
{
    const int Seed = 5;

    Job? job;

    /// <summary>The present pass.</summary>
    public BenchmarkTool? Pass { get; set; }

    public void Begin()
    {
        if (!JobHelper.is_running(job))
            job = Job.make(Steps());
    }

    /// <summary>The battle of the pass is gone. What all passes have brought stays until the player has read it.</summary>
    public void EndPass()
    {
        if (Pass is { ShowsResults: false })
            Pass.Destroy();
        Pass = null;
    }

    public void Break()
    {
        JobHelper.kill_job(job);
        Pass?.Destroy();
        Pass = null;
        End();
    }

    IEnumerator<Wait?> Steps()
    {
        BenchmarkTool.Reset();
        Shaders.KeepsQuality = true;
        while (BenchmarkTool.NextPass())
        {
            Pass = new();
            Pass.SetupTool();
            Pass.ShowBenchmark();
            app.Enter(new() { IsOffline = true, IsMeasured = true, Chance = new Random(Seed), HasResult = BenchmarkTool.LastPass() });
            yield return Wait.While(() => Pass != null);
        }
        End();
    }

    static void End()
    {
        Shaders.KeepsQuality = false;
        BenchmarkTool.Reset();
    }
}
