using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>One compiled form of a shader: for the highest quality or the others, and a set of keywords.</summary>
sealed unsafe partial class ShaderProgram
{
    /// <summary>Where the blocks of values lie that many programs share.</summary>
    public const uint SceneBlock = 0, InstanceBlock = 1, ShadowBlock = 2;

    /// <summary>Where all programs find the surrounding that gloss mirrors and the map of shadows, behind the textures of materials.</summary>
    public const int MirrorUnit = 5, ShadowUnit = 6;

    readonly int[] places;
    readonly int toClip, rowsEach;

    public ShaderProgram(ShaderText text, IEnumerable<string> words)
    {
        var gl = Gpu.Gl;
        var head = Head(text, words);
        Handle = gl.CreateProgram();
        var vertex = Compile(text, ShaderType.VertexShader, head + "#define VERTEX\n" + InstanceValues(text) + text.Code);
        var fragment = Compile(text, ShaderType.FragmentShader, head + "#define FRAGMENT\n" + text.Code);
        gl.AttachShader(Handle, vertex);
        gl.AttachShader(Handle, fragment);
        gl.LinkProgram(Handle);
        gl.GetProgram(Handle, ProgramPropertyARB.LinkStatus, out var linked);
        if (linked == 0)
            throw Refused(text, gl.GetProgramInfoLog(Handle));
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);

        places = [.. text.Properties.Select(p => gl.GetUniformLocation(Handle, p.Name))];
        toClip = gl.GetUniformLocation(Handle, "toClip");
        rowsEach = gl.GetUniformLocation(Handle, "rowsEach");
        Bind("Scene", SceneBlock);
        Bind("Instances", InstanceBlock);
        Bind("Shadows", ShadowBlock);
        GpuState.UseProgram(Handle);
        for (int i = 0, unit = 0; i < places.Length; i++)
            if (text.Properties[i].Kind == PropertyKind.Texture)
                gl.Uniform1(places[i], unit++);
        gl.Uniform1(gl.GetUniformLocation(Handle, "surrounding"), MirrorUnit);
        gl.Uniform1(gl.GetUniformLocation(Handle, "shadowMap"), ShadowUnit);
    }

    public uint Handle { get; }

    public void SetToClip(in Matrix4x4 matrix)
    {
        fixed (Matrix4x4* first = &matrix)
            Gpu.Gl.UniformMatrix4(toClip, 1, false, (float*)first);
    }

    /// <summary>How many rows of the instance block belong to one copy.</summary>
    public void SetRowsEach(int count) => Gpu.Gl.Uniform1(rowsEach, count);

    /// <summary>Whether this form of the shader has any use for a property.</summary>
    public bool Reads(int property) => places[property] >= 0;

    public void Set(int property, PropertyKind kind, Vector4 value)
    {
        if (places[property] < 0)
            return;
        if (kind == PropertyKind.Float)
            Gpu.Gl.Uniform1(places[property], value.X);
        else
            Gpu.Gl.Uniform4(places[property], value.X, value.Y, value.Z, value.W);
    }

    static string Head(ShaderText text, IEnumerable<string> words)
    {
        var head = new StringBuilder("#version 330 core\n").Append(Shaders.AreFinest ? "#define FINEST\n" : "");
        foreach (var word in words)
            head.Append($"#define {word}\n");
        foreach (var property in text.Properties.Where(p => !p.PerInstance))
            head.Append(property.Kind switch
            {
                PropertyKind.Float => "uniform float ",
                PropertyKind.Vector => "uniform vec4 ",
                _ => "uniform sampler2D ",
            }).Append(property.Name).Append(";\n");
        return head.ToString();
    }

    // An instance is a run of rows: first its values, then three rows for each bone.
    static string InstanceValues(ShaderText text)
    {
        if (text.InstanceSlots == 0)
            return "";
        var values = new StringBuilder($"#define VALUES {text.InstanceSlots}\n");
        foreach (var property in text.Properties.Where(p => p.PerInstance))
            values.Append($"#define {property.Name} row[gl_InstanceID * rowsEach + {property.Slot}]{(property.Kind == PropertyKind.Float ? ".x" : "")}\n");
        return values.ToString();
    }

    void Bind(string block, uint at)
    {
        var index = Gpu.Gl.GetUniformBlockIndex(Handle, block);
        if (index != uint.MaxValue)
            Gpu.Gl.UniformBlockBinding(Handle, index, at);
    }

    static uint Compile(ShaderText text, ShaderType stage, string code)
    {
        var gl = Gpu.Gl;
        var shader = gl.CreateShader(stage);
        gl.ShaderSource(shader, code);
        gl.CompileShader(shader);
        gl.GetShader(shader, ShaderParameterName.CompileStatus, out var compiled);
        return compiled != 0 ? shader : throw Refused(text, gl.GetShaderInfoLog(shader));
    }

    // Compilers write "1:23(4): error: ..." or "1(23) : error ...", the first number being ours for the file.
    static ContentException Refused(ShaderText text, string log) => Place().Match(log) is { Success: true } place
        ? new ContentException(text.FileOf(int.Parse(place.Groups[1].Value)), int.Parse(place.Groups[2].Value), log.Trim())
        : new ContentException(ShaderText.File(text.Name), 1, log.Trim());

    [GeneratedRegex(@"(\d+)[:(](\d+)")]
    private static partial Regex Place();
}
