/*
 * Turns the object tree of a canvas into quads and draw calls. Update flattens the tree into
 * nodes, parents before children, then looks at each in that order, since a node reads the zoom,
 * opacity and mask its parent has just worked out. If a graphic is stale, Write fills the second
 * buffer, groups the quads into batches and swaps the buffers. Draw only reads batches and the
 * shown buffer, so it relies on an earlier Update. Positions in the buffer are in canvas space.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>
/// All that one canvas draws: one buffer of quads in the order of the tree. What has changed is written anew, the rest is copied;
/// in a frame without a change nothing is done but looking.
/// </summary>
sealed class CanvasContent(Canvas canvas)
{
    // An animation that ends where it began may miss by a trifle.
    const float Tolerance = 1e-6f;

    /// <summary>
    /// One scratch buffer serves all canvases and is emptied before each graphic builds, so two
    /// graphics must not build at the same time.
    /// </summary>
    static readonly Quads Built = new();

    // What stands in the scene can be hidden by what stands before it.
    static readonly Lazy<Material> OnScreen = new(() => new Material(Shaders.Need("Interface")));
    static readonly Lazy<Material> InScene = new(() => new Material(Shaders.Need("Sprite")));

    readonly List<CanvasBatch> batches = [];
    /// <summary>
    /// Only the first count entries are in use. Parent, Cut and CutBelow are indices into this
    /// array and hold until the tree is gathered again.
    /// </summary>
    CanvasNode[] nodes = new CanvasNode[32];
    int count;
    int arrangement = -1;
    int atlasVersion;
    float density;
    Vector2 corner;
    Quads shown = new();
    Quads next = new();

    public int DrawCalls => batches.Count;

    public void Update()
    {
        var rearranged = canvas.Object.Rearrangements != arrangement;
        if (rearranged)
        {
            arrangement = canvas.Object.Rearrangements;
            var before = count;
            count = 0;
            Add(canvas.Object, -1);
            // A form that has gone would live on in its old place, and whole battles with it.
            if (count < before)
                Array.Clear(nodes, count, before - count);
        }
        // Each of these makes all nodes stale: rounding depends on density and corner, texture
        // coordinates on the atlas. The values are stored before Write, so an atlas version that
        // changes during building is noticed by the next Update.
        var all = rearranged || atlasVersion != Atlas.Version || density != canvas.Density || corner != canvas.ScreenCorner;
        (atlasVersion, density, corner) = (Atlas.Version, canvas.Density, canvas.ScreenCorner);
        var changed = all;
        // No early exit: Look also refreshes what nodes further down read, so it has to run even
        // after a change is found.
        for (var i = 0; i < count; i++)
            changed |= Look(ref nodes[i], i, all);
        if (changed)
            Write();
    }

    public void Draw(in Matrix4x4 worldToClip)
    {
        var toClip = canvas.Object.WorldMatrix * worldToClip;
        var plain = (canvas.StandsInScene ? InScene : OnScreen).Value;
        foreach (var batch in batches)
            shown.Draw(batch.Material ?? plain, toClip, batch.First, batch.Count, batch.Picture);
    }

    /// <summary>Gives back what it holds on the graphics card.</summary>
    public void Release()
    {
        shown.Dispose();
        next.Dispose();
    }

    void Add(SceneObject one, int parent)
    {
        if (!one.Active || !one.Alive())
            return;
        // A nested canvas with its own order is left out with its whole branch; others become
        // nodes like the rest. The root is exempt, or it could leave itself out.
        var nested = parent < 0 ? null : one.Get<Canvas>();
        if (nested is { OwnOrder: true })
            return;
        if (count == nodes.Length)
            Array.Resize(ref nodes, count * 2);
        var index = count++;
        nodes[index] = new CanvasNode
        {
            Object = one,
            Rect = one.Rect,
            Graphic = one.Rect?.Graphic.OrNull(),
            Group = one.Get<CanvasGroup>(),
            Mask = one.Get<Mask>(),
            Canvas = nested,
            Parent = parent,
        };
        foreach (var child in one.ChildList)
            Add(child, index);
    }

    // True when its quads have to be written anew.
    bool Look(ref CanvasNode node, int index, bool all)
    {
        if (index == 0)
            LookAtRoot(ref node, all);
        else
            LookBelow(ref node, in nodes[node.Parent], all);

        // Cut and Placed must be current by now. An enabled mask cuts the children; otherwise they
        // are cut by whatever cuts this node. CutChanged passes down the chain, so an outer mask
        // that moves also renews graphics under an inner one.
        var cuts = node.Mask is { Enabled: true };
        var cutBelow = cuts ? index : node.Cut;
        node.CutChanged = cutBelow != node.CutBelow
            || cuts && (node.Placed || node.CutSize != node.Rect!.Size)
            || node.Cut >= 0 && nodes[node.Cut].CutChanged;
        node.CutBelow = cutBelow;
        if (cuts)
            node.CutSize = node.Rect!.Size;

        if (node.Graphic == null)
            return false;
        node.Stale |= node.Graphic.Changed || node.Graphic.Enabled != node.GraphicOn;
        node.GraphicOn = node.Graphic.Enabled;
        return node.Stale;
    }

    void LookAtRoot(ref CanvasNode node, bool all)
    {
        // The root's own pose is left out because Draw multiplies by its world matrix; moving the
        // canvas does not by itself rewrite quads.
        node.ToCanvas = Matrix4x4.Identity;
        node.Upright = node.Sharp = true;
        node.Zoom = node.PaintedZoom = 1;
        node.Still = CanvasNode.AtRest;
        node.Placed = all;
        node.Cut = -1;
        Fade(ref node, canvas.AlphaAbove, shownAbove: true, all);
    }

    void LookBelow(ref CanvasNode node, in CanvasNode above, bool all)
    {
        var pose = node.Object.Pose;
        var corner = node.Rect?.Corner ?? default;
        var moved = node.Position != pose.LocalPosition || node.Rotation != pose.LocalRotation || node.Scale != pose.LocalScale || node.Corner != corner;
        if (moved)
            (node.Position, node.Rotation, node.Scale, node.Corner) = (pose.LocalPosition, pose.LocalRotation, pose.LocalScale, corner);
        // What has just come into the tree is at rest, wherever it comes from.
        node.Still = all ? CanvasNode.AtRest : Math.Min(above.Still, moved ? (byte)0 : Math.Min((byte)(node.Still + 1), CanvasNode.AtRest));
        // W near 1 or -1 means no turn; the tolerance allows about 0.16 degrees. Mirrored nodes
        // are not upright, nor is anything below a node that is not.
        var upright = above.Upright && MathF.Abs(node.Rotation.W) > 1 - Tolerance && node.Scale.X > 0 && MathF.Abs(node.Scale.X - node.Scale.Y) < Tolerance;
        var sharp = upright && node.Still == CanvasNode.AtRest;
        // Quads are not rounded to pixels while a node moves. After a move Still goes 0, 1, 2 if
        // nothing above moves; at 2 Sharp flips, which counts as placed once more so that the
        // quads are rewritten on whole pixels.
        node.Placed = all || moved || above.Placed || sharp != node.Sharp;
        (node.Upright, node.Sharp) = (upright, sharp);
        var zoom = node.Zoom;
        if (node.Placed)
            Place(ref node, in above);
        Settle(ref node, zoom, above.PaintedZoom);
        if (node.Cut != above.CutBelow || node.Cut >= 0 && nodes[node.Cut].CutChanged)
            node.Stale = true;
        node.Cut = above.CutBelow;
        Fade(ref node, above.Alpha, above.Shown, node.Placed);
    }

    void Place(ref CanvasNode node, in CanvasNode above)
    {
        // Everything below a turned or stretched node is not upright either and uses the matrix,
        // so Place and Zoom are not renewed here.
        if (!node.Upright)
        {
            node.ToCanvas = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(node.Rotation);
            node.ToCanvas.Translation = node.Position;
            node.ToCanvas *= above.ToCanvas;
            return;
        }
        node.Place = above.ToCanvas.Translation + node.Position * above.Zoom;
        node.Zoom = above.Zoom * node.Scale.X;
        var children = node.Place;
        // Only the origin for the children is rounded; Place stays exact. With density 1, screen
        // corner 0, place 10.3, corner -50 and zoom 1, the corner at -39.7 goes to -40 and the
        // children start from 10.
        if (node.Sharp && node.Rect != null)
        {
            var own = new Vector3(node.Corner * node.Zoom, 0);
            children = ToPixel(node.Place + own) - own;
        }
        node.ToCanvas = Matrix4x4.CreateScale(node.Zoom);
        node.ToCanvas.Translation = children;
    }

    /// <summary>
    /// Picks the zoom at which pictures are painted. While the zoom changes, the last painted one
    /// is kept, or the parent's if there is none; after two frames without change the real zoom
    /// takes over. The rectangle stores it too, since nodes are made anew when the tree changes.
    /// </summary>
    static void Settle(ref CanvasNode node, float zoomBefore, float paintedAbove)
    {
        node.Settled = node.Zoom != zoomBefore ? (byte)0 : Math.Min((byte)(node.Settled + 1), CanvasNode.AtRest);
        node.PaintedZoom = node.Rect is { PaintedZoom: > 0 } rect ? rect.PaintedZoom : paintedAbove;
        if (node.Rect == null || !node.Upright || node.Settled < CanvasNode.AtRest || node.PaintedZoom == node.Zoom)
            return;
        node.PaintedZoom = node.Rect.PaintedZoom = node.Zoom;
        node.Stale = true;
    }

    static void Fade(ref CanvasNode node, float alphaAbove, bool shownAbove, bool stale)
    {
        // Groups of 0.5 inside 0.5 give 0.25; an inner one that ignores its parents gives 0.5.
        var alpha = node.Group is not { Enabled: true } group ? alphaAbove
            : group.IgnoreParents ? group.Alpha
            : alphaAbove * group.Alpha;
        var shown = shownAbove && node.Canvas is not { Enabled: false };
        node.Stale |= stale || alpha != node.Alpha || shown != node.Shown;
        (node.Alpha, node.Shown) = (alpha, shown);
    }

    void Write()
    {
        next.Clear();
        batches.Clear();
        for (var i = 0; i < count; i++)
        {
            ref var node = ref nodes[i];
            if (node.Graphic is not { } graphic)
                continue;
            var first = next.Count;
            // First and Count still refer to the old buffer here, at four vertices a quad, and are
            // then set for the new one. A stale node that is hidden or fully transparent writes
            // nothing and gets a count of 0.
            if (!node.Stale)
                shown.Vertices.Slice(node.First * 4, node.Count * 4).CopyTo(next.Take(node.Count));
            else if (node.Shown && node.GraphicOn && node.Alpha * graphic.Opacity > 0)
                Write(in node, graphic);
            (node.First, node.Count, node.Stale, graphic.Changed) = (first, next.Count - first, false, false);
            if (node.Count > 0)
                AddToBatch(graphic, first, node.Count);
        }
        (shown, next) = (next, shown);
    }

    void Write(in CanvasNode node, Graphic graphic)
    {
        Built.Clear();
        graphic.Density = density * node.PaintedZoom;
        try
        {
            graphic.BuildInto(Built);
        }
        catch (Exception e)
        {
            // The graphic is left out and the caller clears its marks, so it is not built or
            // reported again until something makes it stale.
            Device.Report(e, $"{graphic.Object.Path}: {graphic.GetType().Name}.Build");
            return;
        }
        var vertices = Built.Vertices;
        for (var i = 0; i < vertices.Length; i++)
        {
            ref var vertex = ref vertices[i];
            vertex.Position = ToCanvas(in node, vertex.Position);
            if (node.Alpha < 1)
                vertex.Color = Fade(vertex.Color, node.Alpha);
        }
        if (node.Cut < 0)
            vertices.CopyTo(next.Take(Built.Count));
        else
            Cut(node.Cut, vertices);
    }

    /// <summary>
    /// Collects four edges per mask from the nearest outward, while there are masks and room for
    /// edges. Mask corners go through the same ToCanvas as the vertices, so a resting mask is
    /// rounded to whole pixels too.
    /// </summary>
    void Cut(int cut, ReadOnlySpan<Vertex> vertices)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        Span<Vector3> edges = stackalloc Vector3[QuadCutter.MostEdges];
        var edgeCount = 0;
        for (; cut >= 0 && edgeCount < edges.Length; cut = nodes[cut].Cut)
        {
            ref var mask = ref nodes[cut];
            var (low, high) = (mask.Rect!.Corner, mask.Rect.Corner + mask.Rect.Size);
            corners[0] = new Vector3(low, 0);
            corners[1] = new Vector3(low.X, high.Y, 0);
            corners[2] = new Vector3(high, 0);
            corners[3] = new Vector3(high.X, low.Y, 0);
            foreach (ref var one in corners)
                one = ToCanvas(in mask, one);
            QuadCutter.EdgesOf(corners, edges[edgeCount..]);
            edgeCount += 4;
        }
        for (var i = 0; i < vertices.Length; i += 4)
            QuadCutter.Cut(vertices.Slice(i, 4), edges[..edgeCount], next);
    }

    void AddToBatch(Graphic graphic, int first, int quads)
    {
        // Only the last batch can grow, because joining quads further apart would change what
        // covers what. Textures A, A, B, A give three batches.
        if (batches.Count > 0 && batches[^1] is var last && last.Material == graphic.DrawnWith && last.Picture == graphic.Picture)
            batches[^1] = last with { Count = last.Count + quads };
        else
            batches.Add(new CanvasBatch(graphic.DrawnWith, graphic.Picture, first, quads));
    }

    Vector3 ToCanvas(in CanvasNode node, Vector3 point) => !node.Upright ? Vector3.Transform(point, node.ToCanvas)
        : node.Sharp ? ToPixel(node.Place + point * node.Zoom)
        : node.Place + point * node.Zoom;

    /// <summary>
    /// All four channels are scaled alike and rounded to nearest: 255 at alpha 0.5 becomes 128.
    /// </summary>
    static Rgba Fade(Rgba color, float alpha) =>
        new((byte)(color.R * alpha + 0.5f), (byte)(color.G * alpha + 0.5f), (byte)(color.B * alpha + 0.5f), (byte)(color.A * alpha + 0.5f));

    // Halves go up with a little to spare, so that both edges of a thing that is whole pixels wide are rounded the same way.
    Vector3 ToPixel(Vector3 point)
    {
        const float Half = 0.51f;
        // With density 2 and corner 0, 3.3 becomes floor(7.11) / 2 = 3.5. Depth stays as it is.
        return new Vector3(
            MathF.Floor((point.X - corner.X) * density + Half) / density + corner.X,
            MathF.Floor((point.Y - corner.Y) * density + Half) / density + corner.Y,
            point.Z);
    }
}

/// <summary>Quads that follow each other and are drawn in one call.</summary>
readonly record struct CanvasBatch(Material? Material, Texture Picture, int First, int Count);
