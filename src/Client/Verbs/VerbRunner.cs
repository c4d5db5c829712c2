/*
 * Takes the command line, picks the verb by its first word and returns the exit code. Run answers
 * --help itself and otherwise hands the remaining text to the verb as VerbArguments. Expected
 * failures from parsing or from the verb end here as one message on standard error.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds the verb that the command line names and runs it.</summary>
public static class VerbRunner
{
    /// <summary>
    /// Returned for the three exception types caught in Run; others pass through to the caller.
    /// </summary>
    const int WronglyCalled = 2;

    static readonly Verb[] Verbs = [new PlayVerb(), new DuelVerb(), new ShotVerb(), new BenchVerb()];

    public static int Run(string[] typed)
    {
        try
        {
            // When nothing is typed, or an option comes first, the word is empty and selects the
            // verb with the empty name. Nothing is then cut from the arguments, whereas "shot
            // NAME" loses its first item.
            var word = typed.Length > 0 && !typed[0].StartsWith("--") ? typed[0] : "";
            var verb = Verbs.FirstOrDefault(v => v.Name == word)
                ?? throw new VerbException($"There is no verb \"{word}\", "
                    + $"only {string.Join(", ", Verbs.Select(v => v.Name).Where(n => n != ""))}. See: --help");
            // Looked for before the arguments are parsed, so help appears even beside an option
            // that would be refused.
            if (typed.Contains("--help"))
            {
                Console.Write(Help(verb));
                return 0;
            }
            return verb.Run(new VerbArguments(verb, typed.AsSpan(word == "" ? 0 : 1)));
        }
        // A slip in the content is told with its file and line, and a lacking driver with what brings it.
        catch (Exception e) when (e is VerbException or ContentException or NoDisplayException)
        {
            Console.Error.WriteLine(e.Message);
            return WronglyCalled;
        }
    }

    static string Help(Verb verb)
    {
        var text = new StringWriter();
        if (verb.Name == "")
        {
            text.WriteLine("Vantorel: crews of lamp folk fight for the evening sky.\n");
            text.WriteLine("  vantorel [verb] [options]        vantorel VERB --help tells more\n");
            foreach (var v in Verbs)
                text.WriteLine($"  {(v.Name == "" ? "(none)" : v.Name),-8} {v.Summary}");
        }
        else
        {
            text.WriteLine($"{verb.Name}: {verb.Summary}");
        }
        if (verb.Options.Count > 0)
            text.WriteLine();
        // DefaultIfEmpty supplies a 0, since Max throws on an empty sequence of numbers. For shot
        // the longest is "language CODE" with 13 characters, and the rest are padded to that.
        var width = verb.Options.Select(static option => Call(option).Length).DefaultIfEmpty().Max();
        foreach (var option in verb.Options)
            text.WriteLine($"  --{Call(option).PadRight(width)} {option.Meaning}");
        return text.ToString();
    }

    static string Call(VerbOption option) => option.Value == null ? option.Name : $"{option.Name} {option.Value}";
}
