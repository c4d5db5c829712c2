namespace Vantorel.Engine;

/// <summary>Makes all models of content/models, each in three densities.</summary>
public sealed class ModelMaker : IMaker
{
    public IEnumerable<string> Code => ["Models/Making"];

    public IEnumerable<MadeFile> Files()
    {
        var library = ModelLibrary.Standard;
        foreach (var name in library.Models)
        {
            var recipe = library.Recipe(name);
            foreach (var density in library.Densities(name))
                // They are made side by side, and a text remembers what was asked of it: each takes one for itself.
                yield return new MadeFile(Model.FileOf(name, density), recipe, () => ModelCompiler.Compile(ModelLibrary.Load(), name, density).Write());
        }
    }
}
