using System.Diagnostics;

namespace Vantorel;

/// <summary>The game as players get it: this program, where it was published itself, or else one that is published for the measure.</summary>
static class PublishedGame
{
    const string Project = "Client.csproj";

    /// <param name="take">Measures the game in a folder. Without a game there is no number.</param>
    public static double Measure(Func<string, double> take)
    {
        if (FindProject() is not { } project)
            return take(AppContext.BaseDirectory);
        using var folder = new PassingFolder();
        return Publish(project, folder) ? take(folder.Path) : double.NaN;
    }

    // What was built lies below its project.
    static string? FindProject()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, Project)))
                return Path.Combine(folder.FullName, Project);
        return null;
    }

    static bool Publish(string project, PassingFolder folder)
    {
        // Compilers that wait for more work would count in the next measures.
        string[] how = ["publish", project, "-o", folder.Path, "--disable-build-servers"];
        var run = folder.Start(new ProcessStartInfo("dotnet", how) { RedirectStandardOutput = true });
        var said = run.StandardOutput.ReadToEnd();
        run.WaitForExit();
        if (run.ExitCode != 0)
            Console.Error.WriteLine(said);
        return run.ExitCode == 0;
    }
}
