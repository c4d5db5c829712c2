namespace Vantorel;

public static class EnumUtils
{
    /// <summary>The member of exactly that name, capitals included, or of that number. The result is the zero value when there is none.</summary>
    public static bool TryParse<T>(object value, out T result)
    {
        result = default!;
        if (!typeof(T).IsEnum || !Enum.IsDefined(typeof(T), value))
            return false;
        result = value is string name ? (T)Enum.Parse(typeof(T), name) : (T)Enum.ToObject(typeof(T), value);
        return true;
    }
}
