namespace Vantorel;

/// <summary>Makes all models of content/models, each in three densities.</summary>
sealed class ModelMaker : IMaker
{
    public static readonly string[] Ways = [.. IMaker.Reading, "Maker/Models", "Engine/Models", "Engine/Drawing/Box.cs"];

    public IEnumerable<string> Code => Ways;

    public IEnumerable<MadeFile> Files()
    {
        var library = ModelLibrary.Standard;
        foreach (var name in library.Models)
        {
            var recipe = library.Recipe(name);
            foreach (var density in library.Densities(name))
                // They are made side by side, and a text remembers what was asked of it: each takes one for itself.
                yield return new MadeFile(ModelFile.Of(name, density), recipe,
                    () => ModelFile.Write(ModelCompiler.Compile(ModelLibrary.Load(), name, density)));
        }
    }
}
