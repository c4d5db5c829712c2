namespace Vantorel;

/// <summary>Gives players the names that they want, each to one alone.</summary>
sealed class Names(Store store, Config config, Chats chats, Askings askings, Ranks ranks)
{
    /// <summary>So the server calls those who have not chosen a name yet. Nobody can choose a name that begins like it.</summary>
    public const string Unnamed = "Deckhand ";

    /// <summary>True of all whose names are not such, in any query about accounts.</summary>
    public static readonly string IsChosen = $"NOT (folded >= '{Fold(Unnamed)}' AND folded < '{Fold(Unnamed).TrimEnd()}!')";

    /// <summary>The form in which names are compared: capitals don't make another name, in any script.</summary>
    public static string Fold(string name) => name.ToUpperInvariant().ToLowerInvariant();

    /// <summary>What somebody is called until then.</summary>
    public static string Before(int account) => $"{Unnamed}{account}";

    /// <returns>The answer for the client's form.</returns>
    public JsonMap Choose(Session session, string name)
    {
        var account = session.Account!;
        // The answer to the first asking may have got lost.
        if (!account.IsNamed || name != account.Name)
        {
            if (RefusalOf(session, name) is { } reason)
                return new() { ["result"] = "false", ["error"] = new JsonMap { ["reason"] = reason } };
            store.Write("UPDATE accounts SET name = $1, folded = $2 WHERE id = $0", account.Id, name, Fold(name));
            var before = account.Name;
            account.Rename(name);
            session.SuggestedName = null;
            chats.Rename(session, before);
            askings.Rename(account);
            ranks.Forget();
        }
        return new() { ["result"] = "true", ["name"] = name };
    }

    public string Suggest()
    {
        var words = config.Value<List<object?>>("suggested_names")!;
        // The more are taken, the larger the numbers become.
        for (var most = 1000; ; most += 100)
        {
            var name = $"{words[Random.Shared.Next(words.Count)]}{Random.Shared.Next(10, most)}";
            // The longest words have no room for large numbers.
            if (PlayerName.IsSound(name) && !AlikeNames.Find(store, "accounts", name).Any())
                return name;
        }
    }

    string? RefusalOf(Session session, string name)
    {
        var account = session.Account!;
        return !account.CanRename ? "maxed_out"
            : !PlayerName.IsSound(name) ? "sanity_failed"
            : IsReserved(name) || AlikeNames.Find(store, "accounts", name).Any(holder => holder != account.Id) ? "name_exists"
            // Both machines know the players of a battle by their names.
            : session.Rooms.OfType<BattleRoom>().Any(room => !room.IsOver) ? "execution_error"
            : null;
    }

    // So the server calls newcomers, or whoever has it could pass for those who run the game.
    bool IsReserved(string name) => Fold(name).StartsWith(Fold(Unnamed), StringComparison.Ordinal)
        || (from word in name.Split([.. name.Where(static c => !char.IsLetterOrDigit(c))])
            from reserved in config.Value<List<object?>>("reserved_names")!
            select PlayerName.AreAlike(word.TrimEnd([.. "0123456789"]).Replace('1', 'i'), (string)reserved!)).Any(static isAlike => isAlike);
}
