namespace Vantorel;

/// <summary>Log lines reach support and statistics; what opens an account or proves a payment must not.</summary>
static class LoggedSecrets
{
    static readonly string[] Words = ["token", "transaction", "password", "new_uid"];

    public static string Mask(JsonMap map) => Json.Write(Masked(map), sparse: true);

    static JsonMap Masked(JsonMap map)
    {
        var masked = new JsonMap();
        foreach (var (key, value) in map)
            masked[key] = Array.Exists(Words, w => key.Contains(w, StringComparison.OrdinalIgnoreCase)) ? "***"
                : value is JsonMap below ? Masked(below)
                : value;
        return masked;
    }
}
