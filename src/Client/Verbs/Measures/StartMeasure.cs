using System.Diagnostics;
using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Measures a cold start as a player feels it, in a program of its own without a display.</summary>
static class StartMeasure
{
    public const string Option = "measure";

    const string Drawn = "first frame", Ready = "battle ready";

    public static double FirstFrame() => Start(Drawn);

    public static double BattleReady() => Start(Ready);

    /// <summary>Inside that program: tells both times, and ends it.</summary>
    public static IEnumerator<Wait?> Tell()
    {
        yield return Wait.EndOfFrame;
        Say(Drawn);
        yield return Wait.While(() => App.get.VorrakMapView is not { BattleStarted: true } || Scene.First<UIFormDeployVorrak>() is not { AllCardsIsVisible: true });
        yield return Wait.EndOfFrame;
        Say(Ready);
        App.get.QuitNow();
    }

    static void Say(string what) => Console.WriteLine($"{what} {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds.ToString("0", CultureInfo.InvariantCulture)}");

    static double Start(string what)
    {
        var home = Directory.CreateTempSubdirectory("vantorel");
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Vantorel.exe" : "Vantorel");
        var how = new ProcessStartInfo(program, "--" + Option) { RedirectStandardOutput = true, RedirectStandardError = true };
        (how.Environment["SDL_VIDEODRIVER"], how.Environment["VANTOREL_HOME"]) = ("offscreen", home.FullName);
        using var run = Process.Start(how)!;
        run.ErrorDataReceived += static (_, _) => { };
        run.BeginErrorReadLine();
        var said = run.StandardOutput.ReadToEnd().Split('\n');
        run.WaitForExit();
        home.Delete(recursive: true);
        return said.FirstOrDefault(line => line.StartsWith(what)) is { } line ? double.Parse(line[what.Length..], CultureInfo.InvariantCulture) : double.NaN;
    }
}
