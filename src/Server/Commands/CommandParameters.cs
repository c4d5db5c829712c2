namespace Vantorel;

/// <summary>Takes from a client's command what is declared, and nothing else: the rest could steer what the rules do.</summary>
static class CommandParameters
{
    const int LongestText = 256, LongestReceipt = 4096, MostInts = 64, MostOrders = 600;

    /// <param name="declared">
    /// Kinds by names: "int", "flag", "text", "texts", "ints" (by names), "tables" (of ints, by names), "orders" (of a battle), "badge" or "receipt"
    /// (a store's).
    /// </param>
    /// <returns>Null when a value is not what it should be.</returns>
    public static JsonMap? Take(JsonMap command, JsonMap declared)
    {
        var taken = new JsonMap { ["at"] = command.Get("at", 0), ["object_id"] = command.GetValueOrDefault("object_id") as int? ?? 1 };
        foreach (var (name, kind) in declared)
        {
            if (command.GetValueOrDefault(name) is not { } value)
                continue;
            if (!Fits(kind as string, value))
                return null;
            taken[name] = value;
        }
        return taken;
    }

    static bool Fits(string? kind, object value) => kind switch
    {
        "int" => value is int,
        "flag" => value is bool,
        "text" => IsText(value),
        "texts" => value is List<object?> { Count: <= MostInts } list && list.TrueForAll(IsText),
        "ints" => IsMapOf(value, static item => item is int),
        // A squad's badge, whose older form has other fields.
        "badge" => IsMapOf(value, static item => item is null or int || IsText(item)),
        "tables" => IsMapOf(value, static item => IsMapOf(item, static number => number is int)),
        "orders" => value is List<object?> { Count: <= MostOrders } orders
            && orders.TrueForAll(static order => IsMapOf(order, static item => item is int || IsText(item))),
        "receipt" => IsMapOf(value, static item => item is null or string { Length: <= LongestReceipt }
            || IsMapOf(item, static text => text is null or string { Length: <= LongestReceipt })),
        _ => throw new ArgumentException($"No parameter is of kind \"{kind}\".", nameof(kind)),
    };

    static bool IsMapOf(object? value, Func<object?, bool> fits) =>
        value is JsonMap { Count: <= MostInts } map && map.All(entry => IsText(entry.Key) && fits(entry.Value));

    static bool IsText(object? value) => value is string { Length: <= LongestText };
}
