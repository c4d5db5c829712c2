using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps the pictures that were added last, by their keys. They belong to whoever has added them.</summary>
[Given]
public sealed class SimplePoolTexture2D(int _max_elements)
{
    readonly List<(string Key, Texture Texture)> elements = [];

    /// <summary>Of two with one key the first stays.</summary>
    public void Add(string key, Texture? texture)
    {
        if (texture == null)
        {
            wzLog.Debug(this, $"Failed to add null item to pool at {key}");
            return;
        }
        if (Fetch(key) != null)
            return;
        if (elements.Count > 0 && elements.Count >= _max_elements)
        {
            wzLog.Debug(this, $"Max elements reached. Removed element from pool: {elements[0].Key}");
            elements.RemoveAt(0);
        }
        elements.Add((key, texture));
    }

    public Texture? Fetch(string key) => elements.Find(element => element.Key == key).Texture;
}
