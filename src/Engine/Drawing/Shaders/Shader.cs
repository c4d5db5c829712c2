namespace Vantorel.Engine;

/// <summary>How a surface is drawn. Materials choose one and give it values.</summary>
public sealed class Shader : Thing
{
    readonly ShaderText text;
    readonly string? variant;
    readonly Dictionary<(bool Finest, bool Shadowed, int Keywords), ShaderProgram> programs = [];

    internal Shader(ShaderText text, string? variant)
    {
        this.text = text;
        this.variant = variant;
        Name = variant == null ? text.Name : $"{text.Name}/{variant}";
    }

    internal DrawQueue Queue => text.Queue;
    internal Blending Blending => text.Blending;
    internal List<ShaderProperty> Properties => text.Properties;
    internal int InstanceSlots => text.InstanceSlots;

    /// <summary>It can draw many copies of a model at once.</summary>
    internal bool TakesInstances => text.TakesInstances;

    /// <summary>It adds something to what its file draws, such as a fire that eats holes into it.</summary>
    internal bool IsVariant => variant != null;

    public bool Has(int property) => IndexOf(property) >= 0;

    internal int IndexOf(int property)
    {
        for (var i = 0; i < text.Properties.Count; i++)
            if (text.Properties[i].Id == property)
                return i;
        return -1;
    }

    /// <summary>The bit of a keyword, 0 for one that this shader does not know.</summary>
    internal int Bit(string keyword) => text.Keywords.IndexOf(keyword) is >= 0 and var at ? 1 << at : 0;

    /// <summary>Makes the graphics card draw by it.</summary>
    internal ShaderProgram Use(int keywords, bool faded = false)
    {
        var isShadowed = text.TakesShadows && Shadows.Fall == ShadowFall.Everything;
        var form = (Shaders.AreFinest, isShadowed, keywords);
        if (!programs.TryGetValue(form, out var program))
            programs[form] = program = new ShaderProgram(text, isShadowed ? Words(keywords).Append("SHADOWED") : Words(keywords));
        GpuState.UseProgram(program.Handle);
        GpuState.Set(faded ? Blending.Fade : text.Blending, text.DepthTesting, text.DepthWrite, !text.BothFaces);
        return program;
    }

    IEnumerable<string> Words(int keywords)
    {
        if (variant != null)
            yield return variant;
        for (var i = 0; i < text.Keywords.Count; i++)
            if ((keywords & 1 << i) != 0)
                yield return text.Keywords[i];
    }
}
