namespace Vantorel;

/// <summary>One thing that the program can be asked to do from the command line.</summary>
public abstract class Verb
{
    /// <summary>The word that calls it; empty for what happens without a word.</summary>
    public abstract string Name { get; }

    /// <summary>One line for the list of verbs.</summary>
    public abstract string Summary { get; }

    /// <summary>The options it takes, each with what it means.</summary>
    public virtual IReadOnlyList<VerbOption> Options => [];

    /// <summary>Does it and returns the program's exit code.</summary>
    public abstract int Run(VerbArguments arguments);
}

/// <param name="Value">What stands behind the option, such as "WxH"; null for a plain switch.</param>
public readonly record struct VerbOption(string Name, string? Value, string Meaning);
