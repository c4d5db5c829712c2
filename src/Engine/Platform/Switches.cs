namespace Vantorel.Engine;

/// <summary>Keys or buttons: which are held, and which went down or up in this frame.</summary>
sealed class Switches<T> where T : struct, Enum
{
    readonly HashSet<T> held = [];
    readonly HashSet<T> pressed = [];
    readonly HashSet<T> released = [];

    public bool Held(T one) => held.Contains(one);
    public bool Pressed(T one) => pressed.Contains(one);
    public bool Released(T one) => released.Contains(one);
    public bool Changed(T one) => Pressed(one) || Released(one);

    public void Press(T one)
    {
        if (held.Add(one))
            pressed.Add(one);
    }

    public void Release(T one)
    {
        if (held.Remove(one))
            released.Add(one);
    }

    /// <summary>Nobody sees the press any more.</summary>
    public void Use(T one) => pressed.Remove(one);

    public void BeginFrame()
    {
        pressed.Clear();
        released.Clear();
    }

    public void Reset()
    {
        held.Clear();
        BeginFrame();
    }
}
