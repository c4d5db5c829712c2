namespace Vantorel;

/// <summary>
/// Draws the portraits of content/portraits in the colours of the blue side. Each is a sprite by its name. Those of cards, which have numbers, are
/// there in red, too, with "_r" behind the name: replays show both hands.
/// </summary>
sealed class PortraitMaker : IMaker
{
    public IEnumerable<string> Code =>
        [.. ModelMaker.Ways, "Maker/Portraits", "Engine/Animation", "Engine/Drawing/Cameras", "Engine/Drawing/Shapes", "Engine/Scenes/Turn.cs"];

    public IEnumerable<MadeFile> Files()
    {
        var names = new HashSet<string>();
        foreach (var file in ContentFolder.Files("portraits", ".xml"))
        {
            var root = ContentElement.Load(file);
            foreach (var element in root.Children)
            {
                if (element.Kind != "portrait")
                    throw root.Unexpected(element, "portrait");
                var portrait = new Portrait(element);
                if (!names.Add(portrait.Name))
                    throw element.Fault($"there are two portraits \"{portrait.Name}\"");
                yield return Picture(portrait, portrait.Name, ModelSide.Blue);
                if (int.TryParse(portrait.Name, out _))
                    yield return Picture(portrait, portrait.Name + "_r", ModelSide.Red);
            }
        }
    }

    static MadeFile Picture(Portrait portrait, string name, ModelSide side) =>
        new($"made/pictures/{name}.webp", portrait.Recipe(ModelLibrary.Standard), () => PortraitPainter.Paint(portrait, side));
}
