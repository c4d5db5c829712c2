namespace Vantorel.Engine;

/// <summary>Draws everybody's portrait for cards and lists: cut out, with an ink line, in the blue side's colours.</summary>
public sealed class PortraitMaker : IMaker
{
    public IEnumerable<string> Code => ["Models/Making", "Portraits/Making"];

    public IEnumerable<MadeFile> Files()
    {
        var library = ModelLibrary.Standard;
        foreach (var name in library.Models.Where(name => library.Densities(name).Contains(ModelDensity.Portrait)))
            yield return new MadeFile($"made/pictures/portrait-{name}.webp", library.Recipe(name), () => Draw(name));
    }

    static byte[] Draw(string name)
    {
        var library = ModelLibrary.Load();
        var text = library.Model(name);
        return PortraitPainter.Paint(ModelCompiler.Compile(library, name, ModelDensity.Portrait), PortraitView.Of(text));
    }
}
