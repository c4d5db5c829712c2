namespace Vantorel.Engine;

/// <summary>
/// Makes files from what designers wrote: models, pictures, sounds. The build runs it and ships the result, so no player waits for it.
/// Its code lies in folders of its own: the build makes everything anew when something there changes.
/// </summary>
public interface IMaker
{
    /// <summary>The folders of its code below src/Engine.</summary>
    IEnumerable<string> Code { get; }

    IEnumerable<MadeFile> Files();
}

/// <param name="Name">Its path in the content folder, below "made".</param>
/// <param name="Recipe">The texts it is made from. It is made again only when they have changed.</param>
public readonly record struct MadeFile(string Name, string Recipe, Func<byte[]> Make);
