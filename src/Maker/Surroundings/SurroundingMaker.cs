/*
 * Walks the arena templates and yields two pictures for each arena that names a place:
 * SurroundingArena gives the recipe, ReflProbeBaker the colours and SurroundingPicture the bytes.
 */
namespace Vantorel;

/// <summary>Draws what gloss mirrors in each arena, once for the player of each side.</summary>
sealed class SurroundingMaker : IMaker
{
    public IEnumerable<string> Code =>
    [
        .. ModelMaker.Ways, "Maker/Surroundings", "Maker/Grounds", "Maker/Portraits",
        "Engine/Drawing/Cameras", "Engine/Drawing/Pictures/Surrounding.cs", "Engine/Scenes/Turn.cs",
    ];

    public IEnumerable<MadeFile> Files()
    {
        var grounds = GroundTexts.Load();
        foreach (var element in ContentFolder.Files("templates/arenas", ".xml").SelectMany(file => ContentElement.Load(file).Children))
            if (element.Children.FirstOrDefault(child => child.Kind == "arena") is { } text && text.Text("place") is { } place)
                foreach (var isTurned in new[] { false, true })
                {
                    var arena = new SurroundingArena(text, grounds.Ground(place));
                    // The recipe is put together here, while the costly baking waits until the
                    // delegate is called. The turn enters only the file name and Write, so the
                    // recipe doesn't tell the two pictures apart.
                    yield return new MadeFile(Surrounding.FileOf(place, isTurned), arena.Recipe,
                        () => SurroundingPicture.Write(new ReflProbeBaker(arena).Bake(), isTurned));
                }
    }
}
