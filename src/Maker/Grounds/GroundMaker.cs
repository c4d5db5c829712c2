/*
 * Offers one WebP picture for each ground, with the texts it depends on as its recipe; painting
 * waits until Make is called, which loads the texts afresh.
 */
namespace Vantorel;

/// <summary>Paints the floors of arenas, as content/grounds describes them.</summary>
sealed class GroundMaker : IMaker
{
    public IEnumerable<string> Code => [.. ModelMaker.Ways, "Maker/Grounds"];

    public IEnumerable<MadeFile> Files()
    {
        var texts = GroundTexts.Load();
        foreach (var name in texts.Grounds)
            yield return new MadeFile(PictureOf(name), texts.Recipe(name), () => GroundPainter.Paint(GroundTexts.Load(), name));
    }

    public static string PictureOf(string ground) => $"made/grounds/{ground}.webp";
}
