namespace Vantorel;

/// <summary>
/// Makes files from what designers wrote: models, pictures, sounds. The build runs it and ships the result, so no player waits for it.
/// When its code changes, it makes all of them anew.
/// </summary>
interface IMaker
{
    /// <summary>What reads all texts.</summary>
    static readonly string[] Reading = ["Maker/IMaker.cs", "Foundation/Content", "Engine/Templates/ContentElement.cs", "Engine/Templates/Spelling.cs"];

    /// <summary>The folders and files below src that decide what comes out: its own, and what it shares with others.</summary>
    IEnumerable<string> Code { get; }

    IEnumerable<MadeFile> Files();
}

/// <param name="Name">Its path in the content folder, below "made".</param>
/// <param name="Recipe">The texts it is made from. It is made again only when they have changed.</param>
readonly record struct MadeFile(string Name, string Recipe, Func<byte[]> Make);
