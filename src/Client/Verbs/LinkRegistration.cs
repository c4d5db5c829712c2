/*
 * Builds the command that starts this program with a link and enters it as the handler of the
 * scheme. Windows gets it as keys in the user's registry, Linux as a desktop entry plus a line in
 * mimeapps.list that makes it the default; other systems end in a VerbException. Registering again
 * replaces what was entered before.
 */
using Microsoft.Win32;

namespace Vantorel;

/// <summary>Tells the system that this program opens our links, for the present user alone.</summary>
static class LinkRegistration
{
    /// <summary>
    /// The entry's name is both the file that is written and what mimeapps.list refers to, so the
    /// two must stay equal.
    /// </summary>
    const string Entry = "vantorel-links.desktop", Handler = "x-scheme-handler/" + GameLink.Scheme, Defaults = "[Default Applications]";

    /// <param name="options">How the game shall be started for a link.</param>
    public static void Register(IReadOnlyList<string> options)
    {
        // Started by its library, the program is .NET itself.
        var program = Environment.ProcessPath!;
        // For .NET itself the library has to follow as the first argument, with its full path,
        // since the system may start it from another folder. "--link" stands last because the link
        // comes right after it.
        string[] command = Path.GetFileNameWithoutExtension(program) == "dotnet"
            ? [program, Path.GetFullPath(Environment.GetCommandLineArgs()[0]), .. options, "--link"]
            : [program, .. options, "--link"];
        // The placeholder is added after the quoting: Quote doubles percent signs, and %u would no
        // longer be replaced by the link.
        if (OperatingSystem.IsWindows())
            RegisterInWindows(string.Join(' ', command.Select(static word => $"\"{word}\"")) + " \"%1\"");
        else if (OperatingSystem.IsLinux())
            RegisterInLinux(string.Join(' ', command.Select(Quote)) + " %u");
        else
            throw new VerbException("This system only opens links with programs that were installed as an application. Use --link.");
    }

    [System.Runtime.Versioning.SupportedOSPlatform("windows")]
    static void RegisterInWindows(string command)
    {
        // Opens the key if it exists already, and needs no administrator, being the user's own.
        using var scheme = Registry.CurrentUser.CreateSubKey(@"Software\Classes\" + GameLink.Scheme);
        scheme.SetValue("", "URL:Vantorel");
        // Windows takes the key for a link scheme because a value of this name is there.
        scheme.SetValue("URL Protocol", "");
        using var open = scheme.CreateSubKey(@"shell\open\command");
        open.SetValue("", command);
    }

    static void RegisterInLinux(string command)
    {
        var programs = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "applications");
        Directory.CreateDirectory(programs);
        File.WriteAllText(Path.Combine(programs, Entry), $"""
            [Desktop Entry]
            Type=Application
            Name=Vantorel
            Exec={command}
            MimeType={Handler};
            NoDisplay=true

            """);
        // Asks for the folder to be created, as a missing one would otherwise give an empty path.
        var settings = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.Create);
        var file = Path.Combine(settings, "mimeapps.list");
        // Drops earlier lines for this scheme, so that just one remains, and keeps those of other
        // programs.
        var lines = File.Exists(file) ? File.ReadAllLines(file).Where(static line => !line.StartsWith(Handler + "=")).ToList() : [];
        if (!lines.Contains(Defaults))
            lines.Add(Defaults);
        // A line belongs to the section whose header stands above it, so it goes directly below
        // that header, whether found or just added.
        lines.Insert(lines.IndexOf(Defaults) + 1, $"{Handler}={Entry}");
        File.WriteAllLines(file, lines);
    }

    // As entries of menus want it: their backslashes are read twice.
    static string Quote(string word) =>
        "\"" + word.Replace("%", "%%").Replace("\\", @"\\\\").Replace("\"", "\\\\\"").Replace("`", "\\\\`").Replace("$", "\\\\$") + "\"";
}
