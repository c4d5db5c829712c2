using System.Text;
using Material.Icons;

namespace Vantorel;

/// <summary>
/// Writes the outlines of thousands of ready icons into one sorted file. The package holds them in one huge method, which takes
/// longer to start than the game.
/// </summary>
sealed class IconMaker : IMaker
{
    public IEnumerable<string> Code => ["Maker/IconMaker.cs"];

    public IEnumerable<MadeFile> Files()
    {
        yield return new MadeFile("made/icons.txt", typeof(MaterialIconKind).Assembly.FullName!, Make);
    }

    static byte[] Make()
    {
        var lines = new StringBuilder();
        foreach (var name in Enum.GetNames<MaterialIconKind>().Order(StringComparer.Ordinal))
            lines.Append($"{name} {MaterialIconDataProvider.GetData(Enum.Parse<MaterialIconKind>(name))}\n");
        return Encoding.ASCII.GetBytes(lines.ToString());
    }
}
