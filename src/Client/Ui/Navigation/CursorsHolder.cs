using Vantorel.Engine;

namespace Vantorel;

/// <summary>The pictures of the mouse, by name.</summary>
public sealed class CursorsHolder
{
    public List<CursorNamePair> Cursors = [];

    /// <summary>Null for an unknown name.</summary>
    public Sprite? GetCursorByName(string cursor_name) => Cursors.SingleOrDefault(pair => pair.Name == cursor_name)?.Texture;
}

public sealed class CursorNamePair
{
    public string Name = "";
    public Sprite? Texture;
}
