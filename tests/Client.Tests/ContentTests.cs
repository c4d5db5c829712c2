using Vantorel.Engine;

namespace Vantorel.Tests;

public sealed class ContentTests : EngineTest
{
    /// <summary>A misspelt field, a reference that leads nowhere, a clip that calls nobody: each is told with its file and line.</summary>
    [Fact]
    public void Every_template_and_all_that_it_names_can_be_made()
    {
        var faults = Resources.Faults().ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>When this fails, move the model out of the arena's own text: whoever has not been in that arena yet lacks it.</summary>
    [Fact]
    public void Only_an_arena_shows_what_is_packed_with_it()
    {
        var map = AssetBundlesMap.Instance;
        var archives = map.bundles.Select(bundle => ContentFolder.Bytes(ContentArchive.Folder + bundle.name + ContentArchive.Ending));
        var packed = archives.SelectMany(archive => ContentArchive.Unpack(archive).Keys)
            .Where(file => file.StartsWith("made/models/", StringComparison.Ordinal)).Select(Path.GetFileNameWithoutExtension).ToHashSet();
        Assert.NotEmpty(packed);
        Assert.Empty(Resources.TemplateCodes.Where(code => !map.AssetRegistered(code) && !Resources.NamedBy(code).Any(map.AssetRegistered))
            .SelectMany(code => Resources.NamedBy(code).Where(word => packed.Contains(word.ToLowerInvariant())).Select(word => $"{code} shows {word}")));
    }
}
