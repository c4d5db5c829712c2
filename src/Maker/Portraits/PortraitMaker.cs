namespace Vantorel;

/// <summary>Draws the portraits of content/portraits in the colours of the blue side. Each is a sprite by its name.</summary>
sealed class PortraitMaker : IMaker
{
    public IEnumerable<string> Code => [.. ModelMaker.Ways, "Maker/Portraits"];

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
                yield return new MadeFile($"made/pictures/{portrait.Name}.webp", portrait.Recipe(ModelLibrary.Standard), () => PortraitPainter.Paint(portrait));
            }
        }
    }
}
