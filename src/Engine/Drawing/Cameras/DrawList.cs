/*
 * Collects what one view can see, sorts it by a 64-bit key and draws equal neighbours together.
 * Gather or GatherCasters must run first: they store the view, which the keys, the drawing and
 * FindBodies read, and fill items and keys, two arrays kept in step up to count. Draw then walks
 * the sorted items, cuts them into groups and hands each group to DrawQuads, DrawMesh or
 * DrawCopies, which take their settings from the group's first item.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>What one camera sees, in the order in which it is drawn. Equal neighbours become one draw call.</summary>
sealed class DrawList
{
    // Clips move a body a little beyond where it rests, in halves of the picture.
    static readonly Vector2 Room = new(0.05f);

    readonly InstanceRows rows = new();
    readonly Quads quads = new();
    Item[] items = new Item[64];
    ulong[] keys = new ulong[64];
    int count;
    View view;

    // Takes the place of their own where only a shape is wanted.
    Material? plain;

    /// <summary>One renderer with one of its materials. Without a mesh it writes quads.</summary>
    record struct Item(Renderer Owner, Mesh? Mesh, Material Material, bool Faded, bool Apart, bool Mirrored);

    public bool IsEmpty => count == 0;

    public void Gather(Camera camera, in View from)
    {
        // Drops the references of the last gathering, so that the list keeps no renderer alive. It
        // needs the old count and so comes before the reset.
        Array.Clear(items, 0, count);
        count = 0;
        // Must be set before anything is added, since KeyOf takes depths from it.
        view = from;
        foreach (var renderer in Renderer.All)
        {
            if (renderer.Hidden || (camera.LayerMask & 1 << renderer.Object.Layer) == 0 || !view.Sees(renderer.Bounds, renderer.Leans))
                continue;
            renderer.MarkSeen();
            foreach (var material in renderer.MaterialList)
                if (material.Shader != null)
                    renderer.Collect(this, material);
        }
        // Moves the items along with their keys. The sort is not stable: items with equal keys may
        // come in any order.
        Array.Sort(keys, items, 0, count);
    }

    /// <summary>Gathers the bodies that cast shadows, as the light sees them.</summary>
    /// <param name="plain">Draws all of them that have no holes.</param>
    public void GatherCasters(Camera camera, in View light, Material plain)
    {
        Array.Clear(items, 0, count);
        count = 0;
        view = light;
        this.plain = plain;
        // A body gives one item here, whatever number of materials it has. Whoever passes the
        // tests must have a mesh and a shared material with a shader, as nothing checks for them.
        foreach (var renderer in Renderer.All)
            if (renderer is MeshRenderer body && body.ShadowFor(camera) > ShadowMap.LeastStrength && view.Sees(body.Bounds, leaning: false))
                Add(body, body.Mesh!, body.Shared!.Shader!.IsVariant ? body.Shared : plain);
        Array.Sort(keys, items, 0, count);
    }

    public void Add(Renderer owner, Material material) => Add(new Item(owner, null, material, false, false, false));

    public void Add(MeshRenderer owner, Mesh mesh, Material material)
    {
        var shader = material.Shader!;
        // An opacity of 0.4 on a shader that does not blend makes the item faded: QueueOf then
        // moves it behind the solid ones. A shader that blends keeps its own queue.
        var faded = shader.Blending == Blending.None && Opacity(owner, material) < 1;
        Add(new Item(owner, mesh, material, faded, !shader.TakesInstances || SetsPlainValues(owner.Block, shader), owner.BoneToWorld(0).GetDeterminant() < 0));
    }

    /// <summary>Draws everything of some queues.</summary>
    public void Draw(DrawQueue first, DrawQueue last)
    {
        for (var i = 0; i < count;)
        {
            var queue = QueueOf(items[i]);
            if (queue < first || queue > last)
            {
                i++;
                continue;
            }
            var end = i + 1;
            // Sorted items A, A, B give a group of two and then one of one. An item set apart
            // neither starts a larger group nor joins one.
            while (end < count && !items[i].Apart && BelongTogether(items[i], items[end]))
                end++;
            if (items[i].Mesh == null)
                DrawQuads(items.AsSpan(i, end - i));
            else if (items[i].Material.Shader!.TakesInstances)
                DrawCopies(items.AsSpan(i, end - i));
            else
                DrawMesh(items[i]);
            i = end;
        }
    }

    /// <summary>The part of the picture that bodies fill.</summary>
    /// <param name="whole">What the camera fills.</param>
    public PixelArea FindBodies(PixelArea whole)
    {
        // Starts inside out, so that without any body least stays above most and the empty area is
        // returned.
        var (least, most) = (Vector2.One, -Vector2.One);
        for (var i = 0; i < count; i++)
            if (QueueOf(items[i]) is DrawQueue.Solid or DrawQueue.Faded && items[i] is { Mesh: { } mesh, Owner: MeshRenderer body })
                for (var corner = 0; corner < 8; corner++)
                {
                    var at = Vector4.Transform(Vector3.Transform(mesh.Bounds.Corner(corner), body.BoneToWorld(0)), view.ToClip);
                    // A corner beside or behind the eye has a W of zero or less; raising it keeps
                    // the division from failing or swapping sides.
                    var seen = new Vector2(at.X, at.Y) / MathF.Max(at.W, 1e-3f);
                    (least, most) = (Vector2.Min(least, seen), Vector2.Max(most, seen));
                }
        if (least.X >= most.X)
            return default;
        var size = new Vector2(whole.Width, whole.Height);
        // From -1..1 to pixels: in a picture 800 wide, bodies from -0.45 to 0.2 grow to -0.5 and
        // 0.25, which is about pixel 200 to 500.
        var low = (Vector2.Clamp(least - Room, -Vector2.One, Vector2.One) + Vector2.One) / 2 * size;
        var high = (Vector2.Clamp(most + Room, -Vector2.One, Vector2.One) + Vector2.One) / 2 * size;
        return new PixelArea(whole.X + (int)low.X, whole.Y + (int)low.Y, (int)high.X - (int)low.X, (int)high.Y - (int)low.Y);
    }

    /// <summary>Draws the scenery of a part of the world once more, with another material.</summary>
    public void DrawSceneryAgain(Material material, in Box where)
    {
        // Scenery is the lowest queue and so sorted to the front; the loop can end at the first
        // item of another.
        for (var i = 0; i < count && QueueOf(items[i]) == DrawQueue.Scenery; i++)
            if (items[i] is { Mesh.IsModel: true } item && item.Owner.Bounds.Touches(where))
                DrawCopies([item with { Material = material }]);
    }

    void Add(in Item item)
    {
        if (count == items.Length)
        {
            // Both arrays grow alike, from 64 to 128 and so on, because one index serves both.
            Array.Resize(ref items, count * 2);
            Array.Resize(ref keys, count * 2);
        }
        keys[count] = KeyOf(item);
        items[count++] = item;
    }

    // Solid things in groups of one material and mesh; what is see-through from the back to the front.
    ulong KeyOf(in Item item)
    {
        var queue = QueueOf(item);
        var seeThrough = queue >= DrawQueue.Faded || item.Material.Shader!.Blending != Blending.None;
        // The queue starts at bit 60, see-through is bit 59 and Order fills bits 52 to 58, so
        // blended things follow solid ones of their queue whatever their Order. Order 0 becomes
        // 64; those beyond -64 and 63 share the ends.
        var key = (ulong)queue << 60 | (seeThrough ? 1ul << 59 : 0) | (ulong)Math.Clamp(item.Owner.Order + 64, 0, 127) << 52;
        if (!seeThrough || queue == DrawQueue.Ground)
            return key | (ulong)(item.Material.Number & 0x3ffffff) << 26 | (uint)(item.Mesh?.Number ?? 0) & 0x3ffffff;
        // Depths from -1000 to 1000 become 0 to 1 and are then turned round, so that far things
        // get smaller keys: depth 500 yields a quarter of the range, depth 0 a half.
        var near = Math.Clamp((view.DepthOf(item.Owner.Bounds.Center) + 1000) / 2000, 0, 1);
        return key | (ulong)((1 - near) * 0x3ffffff) << 26 | (uint)item.Material.Number & 0x3ffffff;
    }

    static DrawQueue QueueOf(in Item item) => item.Faded ? DrawQueue.Faded : item.Material.WorkingQueue;

    /// <summary>
    /// Leaning and layer must agree because a group gets one set of scene values and one light.
    /// Quads with a block of their own stay alone, since DrawQuads passes on only the first item's
    /// block.
    /// </summary>
    static bool BelongTogether(in Item a, in Item b) =>
        a.Mesh == b.Mesh && a.Material == b.Material && a.Faded == b.Faded && a.Mirrored == b.Mirrored && !b.Apart
        && a.Owner.Leans == b.Owner.Leans && a.Owner.Object.Layer == b.Owner.Object.Layer && (a.Mesh != null || a.Owner.Block == null && b.Owner.Block == null);

    internal static float Opacity(Renderer owner, Material material)
    {
        var at = material.Shader!.IndexOf(ShaderNames.Opacity);
        return at < 0 ? 1 : material.Value(material.Shader.Properties[at], owner.Block).X;
    }

    // Values that are no instance's own keep a renderer out of batches.
    static bool SetsPlainValues(PropertyBlock? block, Shader shader)
    {
        // Without a block the comparison with null is false, so the loop does not run. Values the
        // shader does not know are passed over.
        for (var i = 0; i < block?.Count; i++)
            if (shader.IndexOf(block.IdAt(i)) is >= 0 and var at && !shader.Properties[at].PerInstance)
                return true;
        return false;
    }

    void DrawQuads(ReadOnlySpan<Item> group)
    {
        quads.Clear();
        foreach (var item in group)
            ((QuadRenderer)item.Owner).BuildInto(quads, view);
        quads.Draw(group[0].Material, group[0].Owner.Leans ? view.LeaningToClip : view.ToClip, own: group[0].Owner.Block);
    }

    void DrawMesh(in Item item)
    {
        if (item.Material.Use(item.Owner.Block) is not { } program)
            return;
        program.SetToClip(((MeshRenderer)item.Owner).BoneToWorld(0) * (item.Owner.Leans ? view.LeaningToClip : view.ToClip));
        item.Mesh!.Draw();
    }

    void DrawCopies(ReadOnlySpan<Item> group)
    {
        var (owner, mesh, material, faded, _, mirrored) = group[0];
        var shader = material.Shader!;
        SceneValues.Use(view, Light.On(owner.Object.Layer), owner.Leans);
        Surrounding.Seen?.Use(ShaderProgram.MirrorUnit);
        if (material.Use(owner.Block, faded: faded) is not { } program)
            return;
        // Three rows for each joint follow the instance values: 2 slots and 20 joints make 62
        // rows. AddRows has to write just as many.
        var rowsEach = shader.InstanceSlots + mesh!.Joints.Length * 3;
        program.SetRowsEach(rowsEach);
        GpuState.SetMirrored(mirrored);
        while (group.Length > 0)
        {
            // Larger groups go out in several calls. One copy must fit into Most, or copies would
            // be 0 and the loop would not end.
            var copies = Math.Min(group.Length, InstanceRows.Most / rowsEach);
            rows.Clear();
            foreach (var item in group[..copies])
                AddRows((MeshRenderer)item.Owner, mesh, material, shader);
            rows.Use();
            if (faded || shader.Blending == Blending.Fade)
                DrawDepthFirst(mesh, copies);
            mesh.Draw(copies);
            group = group[copies..];
        }
        // The setting outlasts this call, so it is put back for whatever is drawn next.
        GpuState.SetMirrored(false);
    }

    /// <summary>Or the far side of a body would shine through the near one.</summary>
    internal static void DrawDepthFirst(Mesh mesh, int copies)
    {
        Gpu.Gl.ColorMask(false, false, false, false);
        mesh.Draw(copies);
        Gpu.Gl.ColorMask(true, true, true, true);
    }

    void AddRows(MeshRenderer owner, Mesh mesh, Material material, Shader shader)
    {
        foreach (var property in shader.Properties)
            if (property.PerInstance)
                rows.Add(material.Value(property, owner.Block));
        // Shadow casters are lowered by their drop; otherwise a body is shifted towards the
        // viewer: Nearer 0.2 with a forward of (0, 0, 1) gives (0, 0, -0.2).
        var moved = plain != null ? new Vector3(0, -owner.ShadowDrop, 0) : (owner.Leans ? view.LeaningForward : view.Forward) * -owner.Nearer;
        for (var bone = 0; bone < mesh.Joints.Length; bone++)
            rows.Add(owner.BoneToWorld(bone), mesh.Joints[bone], moved);
    }
}
