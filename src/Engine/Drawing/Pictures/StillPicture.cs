using System.Numerics;
using Silk.NET.OpenGL;

namespace Vantorel.Engine;

/// <summary>
/// The scenery of a camera, drawn once with its depth, and copied from then on. Soon it is drawn again, finely, one strip a frame. With parallel rays
/// a camera only shifts its picture when it moves sideways or up: so shakes copy it from another place. Others have one if they ask for it, while they
/// stand still. It is drawn anew when the scenery, the light or the size has changed. While a camera travels, the scenery moves or the window is dragged to
/// another size there is none, and the scenery is drawn like everything else.
/// </summary>
sealed class StillPicture : IDisposable
{
    // Spare pixels on every side, and how many of them a shake may use.
    const int Border = 32, Reach = 24;

    // Where twice the size would be more than this, the picture is left as it is.
    const int MostPixels = 12_000_000;

    const int Strips = 8;

    // Drawing it takes several frames' time, so what has changed must have come to rest for so many frames. A hand that drags a window pauses longer.
    const int Rest = 2, RestAfterResize = 12;

    // Until the fine strips begin, in frames: a view that has just opened has more to do at first.
    const int RestBeforeStrips = 20;

    static readonly DrawList List = new();

    // Those that have a picture
    static readonly List<StillPicture> Kept = [];

    RenderTexture? picture, strip;
    int fineStrips, stripsFrom, lastCopied;
    Vector3 place;
    Look drawnFor;
    (Vector3 Place, Look Look)? lastSeen;
    int restsUntil;

    /// <summary>
    /// Copies the scenery into the scene.
    /// The answer is where the camera stands on the copy's grid of pixels, or null when there is no copy to be had.
    /// </summary>
    public Vector3? Copy(Camera camera, uint frame, RenderTexture size)
    {
        var projection = camera.WorkingProjection;
        var version = Version(camera);
        if (projection.M44 != 1 && !camera.KeepsScenery || version == 0 || camera.Viewport != new Vector4(0, 0, 1, 1))
            return null;
        var wanted = new Look(camera.Object.Rotation, projection, (size.Width, size.Height), version);
        // A new camera may be about to set out. Pictures and tests have no frames to wait for that.
        if (lastSeen == null && Clock.FixedFrame == null)
            restsUntil = Clock.Frame + Rest;
        else if (lastSeen is { } last && last != (camera.Object.Position, wanted))
            restsUntil = Math.Max(restsUntil, Clock.Frame + (last.Look.Size != wanted.Size ? RestAfterResize : Rest));
        lastSeen = (camera.Object.Position, wanted);
        var (x, y) = picture == null || wanted != drawnFor ? (int.MaxValue, 0) : Shift(camera, size.Height);
        if (Math.Max(Math.Abs(x), Math.Abs(y)) > Reach)
        {
            if (Clock.Frame < restsUntil)
                return null;
            drawnFor = wanted;
            Draw(camera);
            (x, y) = (0, 0);
        }
        else if (fineStrips < Strips && Clock.Frame >= stripsFrom)
            DrawStrip(camera);
        lastCopied = Clock.Frame;
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, picture!.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, frame);
        gl.BlitFramebuffer(Border + x, Border + y, Border + x + size.Width, Border + y + size.Height, 0, 0, size.Width, size.Height,
            (uint)(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit), BlitFramebufferFilter.Nearest);
        var view = camera.See();
        var metres = MetresAPixel(projection, size.Height);
        return place + (view.Right * x + view.Up * y) * metres;
    }

    public void Dispose()
    {
        Kept.Remove(this);
        picture?.Dispose();
        strip?.Dispose();
        picture = strip = null;
    }

    RenderTexture? GiveUp()
    {
        var given = picture;
        picture = null;
        Dispose();
        return given;
    }

    // By whole pixels, so that nothing has to be drawn between two.
    (int X, int Y) Shift(Camera camera, int height)
    {
        var view = camera.See();
        var way = view.Eye - place;
        if (view.Projection.M44 != 1)
            return way.LengthSquared() > 1e-8f ? (int.MaxValue, 0) : (0, 0);
        var metres = MetresAPixel(view.Projection, height);
        return MathF.Abs(Vector3.Dot(way, view.Forward)) > 0.01f
            ? (int.MaxValue, 0)
            : ((int)MathF.Round(Vector3.Dot(way, view.Right) / metres), (int)MathF.Round(Vector3.Dot(way, view.Up) / metres));
    }

    static float MetresAPixel(in Matrix4x4 projection, int height) => 2 / (projection.M22 * height);

    void Draw(Camera camera)
    {
        var (width, height) = (drawnFor.Size.Width + 2 * Border, drawnFor.Size.Height + 2 * Border);
        place = camera.Object.Position;
        if (picture == null || (picture.Width, picture.Height) != (width, height))
        {
            Dispose();
            // A view that opens takes over the picture of one that is closed. To get new memory could take longer than to draw.
            picture = Kept.Find(other => other.lastCopied < Clock.Frame - 1 && (other.picture!.Width, other.picture.Height) == (width, height))?.GiveUp()
                ?? new RenderTexture(width, height) { Name = "scenery" };
            Kept.Add(this);
        }
        Paint(camera, picture, Matrix4x4.Identity);
        (fineStrips, stripsFrom) = (width * height * 4 > MostPixels ? Strips : 0, Clock.Frame + RestBeforeStrips);
        // Pictures and tests have no further frames to wait for.
        while (Clock.FixedFrame != null && fineStrips < Strips)
            DrawStrip(camera);
    }

    // Twice as fine, and brought down to the picture's size, it has smooth edges.
    void DrawStrip(Camera camera)
    {
        var (width, height) = (picture!.Width, (picture.Height + Strips - 1) / Strips);
        var bottom = Math.Min(fineStrips * height, picture.Height - height);
        strip ??= new RenderTexture(width * 2, height * 2) { Name = "scenery strip" };
        var stretch = (float)picture.Height / height;
        var middle = (2f * bottom + height) / picture.Height - 1;
        Paint(camera, strip, Matrix4x4.CreateScale(1, stretch, 1) * Matrix4x4.CreateTranslation(0, -middle * stretch, 0));
        Gpu.Gl.Disable(EnableCap.ScissorTest);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, picture.Frame);
        Engine.Draw.Copy(strip, new PixelArea(0, bottom, width, height));
        if (++fineStrips < Strips)
            return;
        strip.Dispose();
        strip = null;
    }

    /// <param name="part">From the whole picture to what is painted.</param>
    void Paint(Camera camera, RenderTexture to, in Matrix4x4 part)
    {
        // The same scale as the camera's, with room at the edges.
        var (width, height) = drawnFor.Size;
        var room = Matrix4x4.CreateScale((float)width / (width + 2 * Border), (float)height / (height + 2 * Border), 1);
        List.Gather(camera, new View(place, drawnFor.Rotation, drawnFor.Projection * room * part, 0));
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, to.Frame);
        new PixelArea(0, 0, to.Width, to.Height).Use();
        CameraPainter.Clear(camera.Background, 0);
        List.Draw(DrawQueue.Scenery, DrawQueue.Scenery);
    }

    // Changes when any scenery comes, goes, moves or is painted otherwise; 0 when there is none.
    static int Version(Camera camera)
    {
        var version = new HashCode();
        var any = false;
        foreach (var renderer in Renderer.All)
        {
            if (renderer.Shared is not { WorkingQueue: DrawQueue.Scenery } material || (camera.LayerMask & 1 << renderer.Object.Layer) == 0)
                continue;
            any = true;
            version.Add(renderer.Number);
            version.Add(renderer.Looks);
            version.Add(renderer.Object.WorldMatrix);
            if (renderer is ModelRenderer { Bones: { Count: > 1 } bones })
                for (var i = 0; i < bones.Count; i++)
                    version.Add(bones[i].WorldMatrix);
            version.Add(material.Number);
            version.Add((renderer as MeshRenderer)?.Mesh?.Number);
            version.Add(Light.On(renderer.Object.Layer)?.Air);
        }
        version.Add(Surrounding.Seen?.Number);
        return any ? version.ToHashCode() | 1 : 0;
    }

    readonly record struct Look(Quaternion Rotation, Matrix4x4 Projection, (int Width, int Height) Size, int Version);
}
