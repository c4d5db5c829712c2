using System.Diagnostics;
using System.Globalization;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What can only be measured from a cold start is measured in a program of its own, without a display, which tells its figures.</summary>
static class OwnProcess
{
    const string Separator = ": ";
    const string Failure = "failed" + Separator;

    /// <summary>Inside that program.</summary>
    public static void Tell(string name, double value) => Console.WriteLine(name + Separator + value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Inside that program too: measures, and ends it, also when something has failed.</summary>
    public static Routine Measure(IEnumerator<Wait?> steps)
    {
        var measuring = new Routine(steps, "a measure");
        measuring.Ended += static failure =>
        {
            if (failure != null)
                Console.WriteLine(Failure + failure.Message);
            App.get.QuitNow();
        };
        return Routines.Start(measuring);
    }

    /// <summary>
    /// Starts the game of a new player with each of the options, one after the other, with what the runs before have left, and waits for its end.
    /// What it did not tell is not a number, and the terminal hears why.
    /// </summary>
    public static Func<string, double>[] Run(params string[] options) => RunIn(AppContext.BaseDirectory, options);

    /// <summary>The same with the game that lies in another folder.</summary>
    public static Func<string, double>[] RunIn(string folder, params string[] options)
    {
        using var home = new PassingFolder();
        return Array.ConvertAll(options, option => RunOnce(ProgramIn(folder), option, home));
    }

    /// <summary>Starts this program once more with other words, which says what it has to on our terminal, and waits for its end.</summary>
    /// <returns>What it ends with.</returns>
    public static int Repeat(PassingFolder home, string[] words)
    {
        var how = new ProcessStartInfo(ProgramIn(AppContext.BaseDirectory), words);
        // Whoever ends us ends it at once: its own folders lie in ours, and go with it.
        how.Environment["TMPDIR"] = home.Path;
        var run = home.Start(how);
        run.WaitForExit();
        return run.ExitCode;
    }

    static string ProgramIn(string folder) => Path.Combine(folder, OperatingSystem.IsWindows() ? "Vantorel.exe" : "Vantorel");

    static Func<string, double> RunOnce(string program, string option, PassingFolder home)
    {
        var how = new ProcessStartInfo(program, "--" + option) { RedirectStandardOutput = true, RedirectStandardError = true };
        how.Environment["VANTOREL_HOME"] = home.Path;
        // Elsewhere there is only the player's own display.
        if (OperatingSystem.IsLinux())
            how.Environment["SDL_VIDEODRIVER"] = "offscreen";
        var run = home.Start(how);
        run.ErrorDataReceived += static (_, _) => { };
        run.BeginErrorReadLine();
        var said = run.StandardOutput.ReadToEnd().Split('\n');
        run.WaitForExit();
        foreach (var failure in said.Where(static line => line.StartsWith(Failure, StringComparison.Ordinal)))
            Console.Error.WriteLine($"--{option} {failure}");
        return name => said.FirstOrDefault(line => line.StartsWith(name + Separator, StringComparison.Ordinal)) is { } line
            ? double.Parse(line[(name + Separator).Length..], CultureInfo.InvariantCulture)
            : double.NaN;
    }
}
