namespace Vantorel;

/// <summary>The archives of content beside the program, as they are served.</summary>
static class Archives
{
    /// <summary>What the list of all archives is asked for by.</summary>
    const string List = "bundles";

    /// <param name="path">Only its last part counts: the name of an archive. No other file is ever given out.</param>
    public static byte[]? Find(string path) => path[(path.LastIndexOf('/') + 1)..] switch
    {
        List => Read(ContentArchive.List),
        { Length: > 0 } name when name.All(static letter => char.IsAsciiLetterLower(letter) || letter == '_') =>
            Read(ContentArchive.Folder + name + ContentArchive.Ending),
        _ => null,
    };

    static byte[]? Read(string name) => ContentFolder.Has(name) ? ContentFolder.Bytes(name) : null;
}
