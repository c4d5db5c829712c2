namespace Vantorel;

/// <summary>Gives players the names that they want, each to one alone.</summary>
sealed class Names(Store store, Accounts accounts, Config config)
{
    const int Shortest = GlobalConstants.FormLoginInputConstants.MinLoginSymbolsCount, Longest = GlobalConstants.FormLoginInputConstants.MaxLoginSymbolsCount;

    // Letters and digits of any script, and these. A comma or a slash would break the texts in which worlds travel.
    const string Signs = ".&@$<>=^*-+_";

    /// <summary>The form in which names are compared: capitals don't make another name, in any script.</summary>
    public static string Fold(string name) => name.ToUpperInvariant().ToLowerInvariant();

    /// <returns>The answer for the client's form.</returns>
    public JsonMap Choose(Session session, string name)
    {
        var account = session.Account!;
        var refusal =
            name.Length is < Shortest or > Longest || !name.All(IsAllowed) || !name.Any(char.IsLetterOrDigit) ? "sanity_failed"
            : accounts.IdOf(name) is not 0 and var holder && holder != account.Id ? "name_exists"
            // Both machines know the players of a battle by their names.
            : session.Rooms.OfType<BattleRoom>().Any(room => !room.Referee.IsOver) ? "execution_error"
            : null;
        if (refusal != null)
            return new() { ["result"] = "false", ["error"] = new JsonMap { ["reason"] = refusal } };
        store.Write("UPDATE accounts SET name = $1, folded = $2 WHERE id = $0", account.Id, name, Fold(name));
        account.Name = name;
        return new() { ["result"] = "true", ["name"] = name };
    }

    public string Suggest()
    {
        var words = config.Value<List<object?>>("suggested_names")!;
        // The more are taken, the larger the numbers become.
        for (var most = 1000; ; most += 100)
        {
            var name = $"{words[Random.Shared.Next(words.Count)]}{Random.Shared.Next(10, most)}";
            if (accounts.IdOf(name) == 0)
                return name;
        }
    }

    static bool IsAllowed(char c) => char.IsLetterOrDigit(c) || Signs.Contains(c);
}
