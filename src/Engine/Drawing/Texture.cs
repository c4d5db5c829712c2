using Silk.NET.OpenGL;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// A picture that shaders read. Colours are premultiplied. v = 0 is its bottom row, as in every texture;
/// pixels are handed over and read back from the top row down, as in every picture file.
/// </summary>
public unsafe class Texture : Thing, IDisposable
{
    static readonly Dictionary<string, Texture> Loaded = [];

    // Pictures that are drawn at the start and lie in no file.
    static readonly Dictionary<string, Func<Texture>> Drawn = new()
    {
        ["particles"] = () => ParticleAtlas.Texture,
        ["noise"] = () => BurnPictures.Noise,
        ["fire"] = () => BurnPictures.Fire,
        ["fire-blue"] = () => BurnPictures.BlueFire,
        ["fire-red"] = () => BurnPictures.RedFire,
    };

    byte[]? waiting;
    uint handle;
    readonly bool repeats;
    readonly bool small;
    bool smallStale;

    /// <param name="repeats">The picture goes on past its edges.</param>
    /// <param name="shrinks">Keep smaller copies for where it is drawn much smaller than it is.</param>
    public Texture(int width, int height, bool repeats = false, bool shrinks = false)
    {
        Width = width;
        Height = height;
        this.repeats = repeats;
        small = shrinks;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The picture in a content file, shared by all who ask for it; null when there is none. "particles" has the looks of particles.</summary>
    public static Texture? Load(string file)
    {
        if (Drawn.TryGetValue(file, out var draw))
            return draw();
        if (!Loaded.TryGetValue(file, out var texture) && ContentFolder.Has(file))
        {
            Loaded[file] = texture = Read(ContentFolder.Bytes(file), shrinks: true);
            texture.Name = file;
        }
        return texture;
    }

    /// <summary>Reads a picture file such as PNG, JPEG or WebP.</summary>
    public static Texture Read(byte[] file, bool repeats = false, bool shrinks = false)
    {
        using var codec = SKCodec.Create(new SKMemoryStream(file)) ?? throw new InvalidDataException("this is no picture that can be read");
        using var picture = SKBitmap.Decode(codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var texture = new Texture(picture.Width, picture.Height, repeats, shrinks);
        texture.Write(0, 0, picture.Width, picture.Height, picture.GetPixelSpan());
        return texture;
    }

    /// <summary>Replaces a part, counted from the top left corner, by premultiplied pixels of four bytes, top row first.</summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        var row = width * 4;
        var turned = new byte[row * height];
        for (var i = 0; i < height; i++)
            rgba.Slice(i * row, row).CopyTo(turned.AsSpan((height - 1 - i) * row));
        var bottom = Height - y - height;
        if (handle != 0 || Gpu.Ready)
        {
            GpuState.UseTexture(0, Handle);
            fixed (byte* pixels = turned)
                Gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, bottom, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
            smallStale = small;
            return;
        }
        waiting ??= new byte[Width * Height * 4];
        for (var i = 0; i < height; i++)
            turned.AsSpan(i * row, row).CopyTo(waiting.AsSpan(((bottom + i) * Width + x) * 4));
    }

    /// <summary>Makes it on the graphics card now, if there is one, and not at its first use.</summary>
    public void Create()
    {
        if (Gpu.Ready)
            _ = Handle;
    }

    /// <summary>The graphics card knows it. Asking makes the program wait for the driver.</summary>
    public bool IsCreated => handle != 0 && Gpu.Ready && Gpu.Gl.IsTexture(handle);

    public void Dispose()
    {
        Gone = true;
        waiting = null;
        if (handle == 0 || !Gpu.Ready)
            return;
        GpuState.ForgetTexture(handle);
        Gpu.Gl.DeleteTexture(handle);
        handle = 0;
        Released();
    }

    /// <summary>One white pixel, for whatever has a colour and no picture.</summary>
    internal static Texture White { get; } = MakeWhite();

    /// <summary>Its number on the graphics card, made at first use.</summary>
    internal uint Handle
    {
        get
        {
            if (handle == 0)
                Upload();
            return handle;
        }
    }

    /// <summary>Makes it readable by the next draw call.</summary>
    internal void Use(int unit)
    {
        GpuState.UseTexture(unit, Handle);
        if (!smallStale)
            return;
        smallStale = false;
        GpuState.UseTexture(0, handle);
        Gpu.Gl.GenerateMipmap(TextureTarget.Texture2D);
        GpuState.UseTexture(unit, handle);
    }

    private protected virtual void Released() { }

    void Upload()
    {
        var gl = Gpu.Gl;
        handle = gl.GenTexture();
        GpuState.UseTexture(0, handle);
        // A new texture begins clear, not with what was last in that memory.
        var pixels = waiting ?? new byte[Width * Height * 4];
        fixed (byte* first = pixels)
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        waiting = null;
        smallStale = small;
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMinFilter, small ? GLEnum.LinearMipmapNearest : GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    static Texture MakeWhite()
    {
        var white = new Texture(1, 1) { Name = "white" };
        white.Write(0, 0, 1, 1, [255, 255, 255, 255]);
        return white;
    }
}
