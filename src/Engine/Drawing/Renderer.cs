namespace Vantorel.Engine;

/// <summary>Whatever cameras can see. Each of its materials draws all of it once more.</summary>
public abstract class Renderer : Component
{
    static readonly List<Renderer> Working = [];

    readonly List<Material> materials = [];
    Material? own;
    PropertyBlock? block;
    int lastSeen = -1;

    /// <summary>The first material, which others may use too. Whatever changes it changes them.</summary>
    public Material? Shared
    {
        get => materials.Count > 0 ? materials[0] : null;
        set
        {
            if (value == null)
                materials.Clear();
            else if (materials.Count == 0)
                materials.Add(value);
            else
                materials[0] = value;
        }
    }

    /// <summary>A copy of the first material for this renderer alone, made at first use. It no longer shares a draw call with others.</summary>
    public Material Own
    {
        get
        {
            if (own == null || Shared != own)
            {
                own?.Dispose();
                Shared = own = new Material(Shared ?? throw new InvalidOperationException($"{Object.Path} has no material"));
            }
            return own;
        }
    }

    public IList<Material> Materials => materials;

    /// <summary>It leans away from cameras that ask for it, as actors and effects do.</summary>
    public bool Leans { get; set; }

    /// <summary>No camera sees it. Unlike one that is switched off, it goes on: its particles fly.</summary>
    public bool Hidden { get; set; }

    /// <summary>Lower ones are drawn first among those of one queue, from -64 to 63.</summary>
    public int Order { get; set; }

    /// <summary>Tells cameras that keep their scenery as a picture that it looks different, though it hasn't moved.</summary>
    public void ChangeLook() => Looks++;

    /// <summary>A camera has seen it in this frame or the last.</summary>
    public bool IsVisible => lastSeen >= Clock.Frame - 1;

    /// <summary>The space that it fills in the world.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Copies the values in; those of an earlier block are gone. Null takes them away.</summary>
    public void SetBlock(PropertyBlock? values)
    {
        if (values == null)
            block?.Clear();
        else
            (block ??= new PropertyBlock()).CopyFrom(values);
    }

    public void GetBlock(PropertyBlock into)
    {
        if (block == null)
            into.Clear();
        else
            into.CopyFrom(block);
    }

    internal static List<Renderer> All => Working;

    internal int Looks { get; private set; }

    internal List<Material> MaterialList => materials;

    internal PropertyBlock? Block => block is { IsEmpty: false } ? block : null;

    internal void MarkSeen() => lastSeen = Clock.Frame;

    /// <summary>Adds what has to be drawn for one material.</summary>
    internal abstract void Collect(DrawList list, Material material);

    protected override void OnEnabled() => Working.Add(this);

    protected override void OnDisabled() => Working.Remove(this);

    protected override void OnDestroyed() => own?.Dispose();
}
