/*
 * Offers one file per sound and a list of them all, each with the text that decides whether it is
 * made again; rendering waits until the build calls Make.
 */
using System.Text;

namespace Vantorel;

/// <summary>Plays all recipes of content/sounds into files, and lists them.</summary>
sealed class SoundMaker : IMaker
{
    public IEnumerable<string> Code => [.. IMaker.Reading, "Maker/Sounds", "Engine/Sound", "Engine/Animation"];

    public IEnumerable<MadeFile> Files()
    {
        var texts = new SoundBookReader(ContentFolder.Files("sounds", ".xml").Select(ContentElement.Load));
        // Most of the time nothing has changed, and nobody needs them.
        var sounds = new Lazy<Dictionary<string, SoundRecipe>>(texts.ReadAll);
        // Make runs on several threads: the Lazy lets one of them read all the recipes while the
        // others wait.
        foreach (var name in texts.Names)
            yield return new MadeFile(SoundFile.Of(name), texts.Recipe(name), () => Play(sounds.Value[name]));
        yield return new MadeFile(SoundFile.List, string.Concat(texts.Names.Select(texts.Recipe)),
            () => Encoding.UTF8.GetBytes(string.Concat(sounds.Value.Values.Select(Line))));
    }

    static byte[] Play(SoundRecipe sound) => SoundFile.Write(sound.Channels, [.. sound.AllTakes.Select(take => AudioClip.Store(SoundRenderer.Render(take)))]);

    /// <summary>
    /// Five fixed fields come first, then the seconds of each take, so three takes give eight
    /// fields.
    /// </summary>
    static string Line(SoundRecipe sound) =>
        string.Join('\t',
        [
            sound.Name, sound.Group, sound.Loop ? "loop" : "", $"{sound.Limit}", $"{sound.Channels}",
            .. sound.AllTakes.Select(take => FormattableString.Invariant($"{take.Length}")),
        ]) + '\n';
}
