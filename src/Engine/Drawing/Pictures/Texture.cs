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
        ["atlas"] = () => Atlas.Texture,
        ["noise"] = () => BurnPictures.Noise,
        ["fire"] = () => BurnPictures.Fire,
        ["fire-blue"] = () => BurnPictures.BlueFire,
        ["fire-red"] = () => BurnPictures.RedFire,
        ["grid-wheel"] = () => GridPictures.Wheel,
        ["grid-squares"] = () => GridPictures.Squares,
        ["grid-wind"] = () => GridPictures.Wind,
    };

    // Pixels. Whatever is seen from afar needs no more, and several of them would fill the memory.
    const int LargePicture = 2_000_000;

    // The window in which the game starts, in pixels. It would leave out every second pixel of what a larger one shows.
    const int SmallWidth = 640, SmallHeight = 960;

    const string NoPicture = "this is no picture that can be read";
    const int ClearedAtOnce = 256 * 1024, TurnedAtOnce = 256 * 1024;

    static readonly byte[] Nothing = new byte[ClearedAtOnce];
    static byte[] turned = [];
    static int underWay;

    readonly bool repeats;
    byte[]? waiting;
    Task<PictureLevels>? coming;
    uint handle;
    Texture? near;
    UnpaintedParts? unpainted;

    // What is read of the file's width and height
    float scale = 1;

    /// <param name="repeats">The picture goes on past its edges.</param>
    public Texture(int width, int height, bool repeats = false)
    {
        Width = width;
        Height = height;
        this.repeats = repeats;
    }

    /// <summary>A picture that another thread makes, with smaller copies for where it is drawn much smaller than it is. Its first use waits for it.</summary>
    internal Texture(int width, int height, Func<SKBitmap> make) : this(width, height)
    {
        Interlocked.Increment(ref underWay);
        coming = Task.Run(() =>
        {
            try
            {
                return new PictureLevels(make());
            }
            finally
            {
                Interlocked.Decrement(ref underWay);
            }
        });
    }

    /// <summary>A frame would have to wait for a picture. Frames of a fixed length do, so that they always show the same.</summary>
    public static bool AreUnderWay => Clock.FixedFrame == null && Volatile.Read(ref underWay) > 0;

    public int Width { get; }
    public int Height { get; }

    /// <summary>The picture in a content file, shared by all who ask for it; null when there is none. "particles" has the looks of particles.</summary>
    public static Texture? Load(string file)
    {
        if (Drawn.TryGetValue(file, out var draw))
            return draw();
        if (!Loaded.TryGetValue(file, out var texture) && ContentFolder.Has(file))
        {
            var bytes = ContentFolder.Bytes(file);
            var size = SKBitmap.DecodeBounds(bytes) is { IsEmpty: false } bounds ? bounds : throw new ContentException(file, 0, NoPicture);
            var scale = size.Width * size.Height <= LargePicture ? 1 : AreSeenFromAfar ? NearScale / 2 : 0.5f;
            Loaded[file] = texture = new Texture(size.Width, size.Height, () => Decode(bytes, scale)) { Name = file, scale = scale };
        }
        return texture;
    }

    /// <summary>
    /// Nobody sees large pictures from near that are loaded meanwhile, as the map loads all grounds. In a small window half of their width and height is enough
    /// again.
    /// </summary>
    public static bool AreSeenFromAfar { get; set; }

    /// <summary>
    /// Whether a large picture from a content file is seen from near, as the ground on which a battle stands: then it shows all that a window as large as now
    /// can. Otherwise it has at most half its width and height, and a quarter of its weight. The change shows as soon as <see cref="AreUnderWay"/> tells that
    /// nothing is.
    /// </summary>
    public void Sharpen(bool isNear)
    {
        var wanted = isNear && NearScale > scale ? NearScale : scale;
        if (wanted == (near ?? this).scale || Name == "" || !ContentFolder.Has(Name))
            return;
        near?.Dispose();
        var file = Name;
        near = wanted > scale ? new Texture(Width, Height, () => Decode(ContentFolder.Bytes(file), wanted)) { Name = file, scale = wanted } : null;
    }

    internal static Action Loosen() => Unloading.Loosen(Loaded);

    /// <summary>Reads a picture file such as PNG, JPEG or WebP.</summary>
    public static Texture Read(byte[] file, bool repeats = false)
    {
        using var picture = Decode(file);
        var texture = new Texture(picture.Width, picture.Height, repeats);
        texture.Write(0, 0, picture.Width, picture.Height, picture.GetPixelSpan());
        return texture;
    }

    /// <summary>Replaces a part, counted from the top left corner, by premultiplied pixels of four bytes, top row first.</summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> rgba)
    {
        var row = width * 4;
        var bottom = Height - y - height;
        if (handle == 0 && !Gpu.Ready)
        {
            waiting ??= new byte[Width * Height * 4];
            for (var i = 0; i < height; i++)
                rgba.Slice((height - 1 - i) * row, row).CopyTo(waiting.AsSpan(((bottom + i) * Width + x) * 4));
            return;
        }
        GpuState.EditTexture(Handle);
        // Some rows at a time, or the room for them would stay as large as the largest picture.
        var atOnce = Math.Clamp(TurnedAtOnce / Math.Max(1, row), 1, Math.Max(1, height));
        if (turned.Length < atOnce * row)
            turned = new byte[atOnce * row];
        fixed (byte* pixels = turned)
            for (int done = 0, count; done < height; done += count)
            {
                count = Math.Min(atOnce, height - done);
                for (var i = 0; i < count; i++)
                    rgba.Slice((height - 1 - done - i) * row, row).CopyTo(turned.AsSpan(i * row));
                Gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, bottom + done, (uint)width, (uint)count, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
            }
    }

    /// <summary>Has such a part painted before the texture is next drawn with, on any thread.</summary>
    internal void Paint(int x, int y, int width, int height, Action<SKCanvas> paint) => (unpainted ??= new(this)).Add(x, y, width, height, paint);

    /// <summary>Shows another picture from now on, wherever it is drawn. That one is used up. False, and nothing changed, when their sizes differ.</summary>
    public bool TakeOver(Texture other)
    {
        if ((other.Width, other.Height) != (Width, Height))
            return false;
        near?.Dispose();
        near = null;
        if (handle != 0)
        {
            GpuState.ForgetTexture(handle);
            Gpu.Gl.DeleteTexture(handle);
        }
        (handle, coming, waiting) = (other.handle, other.coming, other.waiting);
        (other.handle, other.coming, other.waiting) = (0, null, null);
        return true;
    }

    /// <summary>Makes it on the graphics card now, if there is one, and not at its first use.</summary>
    public void Create()
    {
        if (Gpu.Ready)
            _ = Handle;
    }

    ~Texture()
    {
        if (handle != 0)
            Unloading.Leave(this);
    }

    /// <summary>The graphics card knows it. Asking makes the program wait for the driver.</summary>
    public bool IsCreated => handle != 0 && Gpu.Ready && Gpu.Gl.IsTexture(handle);

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Gone = true;
        waiting = null;
        near?.Dispose();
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
        if (unpainted is { Exist: true })
            unpainted.Paint();
        GpuState.UseTexture(unit, (near is { IsUnderWay: false } ? near : this).Handle);
    }

    /// <summary>Makes all of it transparent.</summary>
    internal void Clear()
    {
        waiting = null;
        unpainted?.Forget();
        if (handle == 0)
            return;
        var rows = ClearedAtOnce / (Width * 4);
        fixed (byte* first = Nothing)
        {
            // Only after Nothing was read: for its sake the white pixel may have been made first, and that leaves another picture to be edited.
            GpuState.EditTexture(handle);
            for (var y = 0; y < Height; y += rows)
                Gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, y, (uint)Width, (uint)Math.Min(rows, Height - y), PixelFormat.Rgba,
                    PixelType.UnsignedByte, first);
        }
    }

    private protected virtual void Released() { }

    bool IsUnderWay => Clock.FixedFrame == null && coming is { IsCompleted: false };

    static float NearScale => Window.Width > SmallWidth && Window.Height > SmallHeight ? 1 : 0.5f;

    static SKBitmap Decode(byte[] file, float scale = 1)
    {
        using var codec = SKCodec.Create(new SKMemoryStream(file)) ?? throw new InvalidDataException(NoPicture);
        // Formats that can't be read at another size say so by their own.
        var size = scale < 1 ? codec.GetScaledDimensions(scale) : codec.Info.Size;
        return SKBitmap.Decode(codec, new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
    }

    void Upload()
    {
        var gl = Gpu.Gl;
        handle = gl.GenTexture();
        GpuState.EditTexture(handle);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMinFilter, coming != null ? GLEnum.LinearMipmapNearest : GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        if (coming != null)
        {
            using var levels = coming.GetAwaiter().GetResult();
            for (var i = 0; i < levels.All.Count; i++)
                Send(i, levels.All[i].Width, levels.All[i].Height, levels.All[i].GetPixelSpan());
        }
        else
        {
            Send(0, Width, Height, waiting);
            // A new texture begins clear, not with what was last in that memory.
            if (waiting == null)
                Clear();
        }
        (coming, waiting) = (null, null);

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    static void Send(int level, int width, int height, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* first = pixels)
            Gpu.Gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba,
                PixelType.UnsignedByte, first);
    }

    static Texture MakeWhite()
    {
        var white = new Texture(1, 1) { Name = "white" };
        white.Write(0, 0, 1, 1, [255, 255, 255, 255]);
        return white;
    }
}
