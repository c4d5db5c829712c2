using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A shader with values. Whatever shares a material is drawn together.</summary>
public sealed class Material : Thing, IDisposable
{
    readonly PropertyBlock values = new();
    readonly HashSet<string> keywords = [];

    public Material(Shader? shader) => Shader = shader;

    /// <summary>A copy that can be changed for itself.</summary>
    public Material(Material source)
    {
        Name = source.Name;
        values.CopyFrom(source.values);
        keywords.UnionWith(source.keywords);
        Queue = source.Queue;
        Shader = source.Shader;
    }

    /// <summary>Values and keywords stay when another shader is put in; it takes those that it knows.</summary>
    public Shader? Shader
    {
        get;
        set
        {
            field = value;
            FindBits();
        }
    }

    /// <summary>When it is drawn, if not when its shader says.</summary>
    public DrawQueue? Queue { get; set; }

    public bool Has(int id) => Shader?.Has(id) ?? false;

    // Writes to properties that the shader does not have do nothing.
    public void Set(int id, float value)
    {
        if (Has(id))
            values.Set(id, value);
    }

    public void Set(int id, Vector4 value)
    {
        if (Has(id))
            values.Set(id, value);
    }

    public void Set(int id, Texture? texture)
    {
        if (Has(id))
            values.Set(id, texture);
    }

    /// <summary>Its own picture; null where that of the shader counts.</summary>
    public Texture? GetTexture(int id) => values.TryGet(id, out _, out var texture) ? texture : null;

    public float GetFloat(int id) => Get(id).X;

    public Vector4 Get(int id) => Shader?.IndexOf(id) is >= 0 and var at ? Value(Shader.Properties[at], null) : Vector4.Zero;

    public void Keyword(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword))
            FindBits();
    }

    /// <summary>
    /// Sets a property from a text of a content file: a number, up to four of them, a colour, or the path of a picture.
    /// The answer is null, or what is wrong.
    /// </summary>
    public string? Assign(string property, string text)
    {
        if (Shader?.IndexOf(Shaders.Id(property)) is not (>= 0 and var at))
            return $"shader {Shader?.Name} has no property \"{property}\"{Spelling.Hint(property, Shader?.Properties.Select(p => p.Name) ?? [])}";
        var id = Shader.Properties[at].Id;
        if (Shader.Properties[at].Kind == PropertyKind.Texture)
        {
            if (Engine.Texture.Load(text) is not { } picture)
                return $"there is no picture \"{text}\"";
            values.Set(id, picture);
            return null;
        }
        if (text.StartsWith('#') || text.Length > 0 && char.IsLetter(text[0]))
            try
            {
                values.Set(id, Colors.Parse(text));
                return null;
            }
            catch (FormatException e)
            {
                return e.Message;
            }
        var value = Vector4.Zero;
        var numbers = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < numbers.Length; i++)
            if (i < 4 && float.TryParse(numbers[i], NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
                value[i] = number;
            else
                return $"\"{text}\" is no value for {property}";
        values.Set(id, value);
        return null;
    }

    public void Dispose() => Gone = true;

    internal int Bits { get; private set; }

    internal DrawQueue WorkingQueue => Queue ?? Shader?.Queue ?? DrawQueue.Solid;

    /// <summary>What counts for one renderer: its own block first, then the material.</summary>
    internal Vector4 Value(in ShaderProperty property, PropertyBlock? own) =>
        own != null && own.TryGet(property.Id, out var value, out _) || values.TryGet(property.Id, out value, out _)
            ? value
            : property.Default;

    /// <summary>Makes the graphics card draw with it: everything but what each copy in a batch has for itself.</summary>
    internal ShaderProgram? Use(PropertyBlock? own = null, Texture? picture = null, bool faded = false)
    {
        if (Shader == null)
            return null;
        var program = Shader.Use(Bits, faded);
        var unit = 0;
        for (var i = 0; i < Shader.Properties.Count; i++)
        {
            var property = Shader.Properties[i];
            if (property.Kind == PropertyKind.Texture)
            {
                if (program.Reads(i))
                    Texture(property, own, unit == 0 ? picture : null).Use(unit);
                unit++;
            }
            else if (!property.PerInstance)
                program.Set(i, property.Kind, Value(property, own));
        }
        return program;
    }

    Texture Texture(in ShaderProperty property, PropertyBlock? own, Texture? picture)
    {
        var found = picture;
        if (found == null && !(own != null && own.TryGet(property.Id, out _, out found)))
            values.TryGet(property.Id, out _, out found);
        return found.OrNull() ?? Engine.Texture.Load(property.DefaultTexture) ?? Engine.Texture.White;
    }

    void FindBits()
    {
        Bits = 0;
        if (Shader != null)
            foreach (var keyword in keywords)
                Bits |= Shader.Bit(keyword);
    }
}
