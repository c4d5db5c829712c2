namespace Vantorel;

/// <summary>Gives players the names that they want, each to one alone.</summary>
sealed class Names(Store store, Config config)
{
    const int Shortest = GlobalConstants.FormLoginInputConstants.MinLoginSymbolsCount, Longest = GlobalConstants.FormLoginInputConstants.MaxLoginSymbolsCount;

    // Letters and digits of any script, and these. A comma or a slash would break the texts in which worlds travel.
    const string Signs = ".&@$<>=^*-+_";

    /// <returns>The answer for the client's form.</returns>
    public JsonMap Choose(Session session, string name)
    {
        var account = session.Account!;
        var refusal =
            name.Length is < Shortest or > Longest || !name.All(c => char.IsLetterOrDigit(c) || Signs.Contains(c)) || !name.Any(char.IsLetterOrDigit) ? "sanity_failed"
            : !name.Equals(account.Name, StringComparison.OrdinalIgnoreCase) && store.IsTaken(name) ? "name_exists"
            // Both machines know the players of a battle by their names.
            : session.Seat is { Room.Referee.IsOver: false } ? "execution_error"
            : null;
        if (refusal != null)
            return new() { ["result"] = "false", ["error"] = new JsonMap { ["reason"] = refusal } };
        account.Name = name;
        store.Save(account.ToRecord());
        return new() { ["result"] = "true", ["name"] = name };
    }

    public string Suggest()
    {
        var words = config.Value<List<object?>>("suggested_names")!;
        // The more are taken, the larger the numbers become.
        for (var most = 1000; ; most += 100)
        {
            var name = $"{words[Random.Shared.Next(words.Count)]}{Random.Shared.Next(10, most)}";
            if (!store.IsTaken(name))
                return name;
        }
    }
}
