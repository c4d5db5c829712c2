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
        var folder = Directory.CreateTempSubdirectory("vantorel").FullName;
        try
        {
            return Publish(project, folder) ? take(folder) : double.NaN;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    // What was built lies below its project.
    static string? FindProject()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, Project)))
                return Path.Combine(folder.FullName, Project);
        return null;
    }

    static bool Publish(string project, string folder)
    {
        using var run = Process.Start(new ProcessStartInfo("dotnet", ["publish", project, "-o", folder]) { RedirectStandardOutput = true })!;
        var said = run.StandardOutput.ReadToEnd();
        run.WaitForExit();
        if (run.ExitCode != 0)
            Console.Error.WriteLine(said);
        return run.ExitCode == 0;
    }
}
