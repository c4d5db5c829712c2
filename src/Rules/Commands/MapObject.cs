namespace Vantorel;

/// <summary>An object on the player's map.</summary>
readonly record struct MapObject(LibModel Model, string Id)
{
    public int this[string key]
    {
        get => Model.Get("map", Id, key);
        set => Model.Set("map", Id, key, value);
    }
}
