using System.Globalization;
using System.Numerics;
using System.Text;

namespace Vantorel.Engine;

/// <summary>
/// A shader file: GLSL for both stages, told apart by <c>#ifdef VERTEX</c> and <c>#ifdef FRAGMENT</c>, and these lines of our own:
/// <code>
/// #include "light"                        another file of the folder
/// #pragma queue Solid                     when it is drawn, see <see cref="DrawQueue"/>
/// #pragma blend Over                      see <see cref="Blending"/>; None unless told
/// #pragma depth none | test | write       test and write unless told
/// #pragma depth hidden                    only where something stands before it
/// #pragma faces both                      also those that look away
/// #pragma keyword USE_GRAYSCALE_ON        a switch of the material
/// #pragma variant GHOST                   makes "Name/GHOST" a shader of its own, with that word defined
/// #pragma property float _Radius = 1      float, vec4 or texture
/// #pragma instance vec4 _Color = 1 1 1 1  the same, with a value for each copy in a batch; vertex stage only
/// </code>
/// </summary>
sealed class ShaderText
{
    readonly StringBuilder code = new();
    readonly List<string> files = [];

    public ShaderText(string name)
    {
        Name = name;
        Take(name, null);
    }

    public string Name { get; }
    public DrawQueue Queue { get; private set; } = DrawQueue.Solid;
    public Blending Blending { get; private set; }
    public DepthTesting DepthTesting { get; private set; } = DepthTesting.Seen;
    public bool DepthWrite { get; private set; } = true;
    public bool BothFaces { get; private set; }
    public List<string> Keywords { get; } = [];
    public List<string> Variants { get; } = [];
    public List<ShaderProperty> Properties { get; } = [];
    public int InstanceSlots { get; private set; }
    public bool TakesInstances => files.Contains("instances");
    public bool TakesShadows => files.Contains("shadows");
    public string Code => code.ToString();

    public static string File(string name) => $"shaders/{name}.glsl";

    /// <summary>Names the file that a compiler's message means by a number.</summary>
    public string FileOf(int number) => File(files[Math.Clamp(number, 0, files.Count - 1)]);

    void Take(string name, (string File, int Line)? from)
    {
        if (!ContentFolder.Has(File(name)))
            throw from is var (file, at)
                ? new ContentException(file, at, $"there is no shader file \"{name}\"")
                : new ContentException(File(name), 0, "this shader is missing");
        var number = files.Count;
        files.Add(name);
        code.Append($"#line 1 {number}\n");
        var line = 0;
        foreach (var text in Encoding.UTF8.GetString(ContentFolder.Bytes(File(name))).Split('\n'))
        {
            line++;
            var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is ["#include", var other])
            {
                if (!files.Contains(other.Trim('"')))
                    Take(other.Trim('"'), (File(name), line));
                code.Append($"#line {line + 1} {number}\n");
                continue;
            }
            if (words is ["#pragma", ..])
                Obey(words.AsSpan(1), File(name), line);
            code.Append(words is ["#pragma", ..] ? "" : text).Append('\n');
        }
    }

    void Obey(ReadOnlySpan<string> words, string file, int line)
    {
        switch (words)
        {
            case ["queue", var queue] when Enum.TryParse<DrawQueue>(queue, out var known):
                Queue = known;
                break;
            case ["blend", var blending] when Enum.TryParse<Blending>(blending, out var known):
                Blending = known;
                break;
            case ["depth", "none"]:
                (DepthTesting, DepthWrite) = (DepthTesting.All, false);
                break;
            case ["depth", "test"]:
                DepthWrite = false;
                break;
            case ["depth", "write"]:
                DepthTesting = DepthTesting.All;
                break;
            case ["depth", "hidden"]:
                (DepthTesting, DepthWrite) = (DepthTesting.Hidden, false);
                break;
            case ["faces", "both"]:
                BothFaces = true;
                break;
            case ["keyword", var keyword]:
                Keywords.Add(keyword);
                break;
            case ["variant", var variant]:
                Variants.Add(variant);
                break;
            case ["property" or "instance", "float" or "vec4" or "texture", var name, "=", .. var values]:
                Properties.Add(Property(words[0] == "instance", words[1], name, values, file, line));
                break;
            default:
                throw new ContentException(file, line, $"\"{string.Join(' ', words.ToArray())}\" is no line that a shader can have");
        }
    }

    ShaderProperty Property(bool perInstance, string type, string name, ReadOnlySpan<string> values, string file, int line)
    {
        var kind = type switch { "float" => PropertyKind.Float, "vec4" => PropertyKind.Vector, _ => PropertyKind.Texture };
        var standard = Vector4.Zero;
        if (kind != PropertyKind.Texture)
            for (var i = 0; i < values.Length; i++)
                standard[i] = i < 4 && float.TryParse(values[i], NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
                    ? number
                    : throw new ContentException(file, line, $"\"{values[i]}\" is no number for {name}");
        var picture = kind == PropertyKind.Texture && values.Length > 0 ? values[0] : "";
        return new ShaderProperty(Shaders.Id(name), name, kind, standard, picture, perInstance ? InstanceSlots++ : -1);
    }
}
