namespace Vantorel;

public static class ObjectCopy
{
    /// <summary>A copy that shares nothing with the value and holds what its JSON text carries.</summary>
    public static T? DeepCloneJSON<T>(T value) => Json.Parse<T>(Json.Write(value));
}
