namespace Vantorel;

/// <summary>Finds names that others would take for somebody else's. Accounts and squads keep theirs alike.</summary>
static class AlikeNames
{
    /// <summary>The numbers of those who have such a name, or the very same.</summary>
    /// <param name="table">With the columns "id", "name" and "folded".</param>
    public static IEnumerable<int> Find(Store store, string table, string name) =>
        from spelling in PlayerName.DoublesOf(name).Append(name)
        from first in Names.Fold(PlayerName.AlikeTo(spelling[0])).Distinct()
            // All letters that can be read in one way only: the index leads to the names that begin so.
        let beginning = first + Names.Fold(string.Concat(spelling.Skip(1).TakeWhile(static c => PlayerName.AlikeTo(c).Length == 1)))
        from found in store.List($"SELECT id, name FROM {table} WHERE folded >= $0 AND folded < $0 || $1 AND folded GLOB $2",
            row => (Id: row.GetInt32(0), Name: row.GetString(1)), beginning, "\uFFFF", string.Concat(spelling.Select(Pattern)))
        where PlayerName.AreAlike(found.Name, spelling)
        select found.Id;

    static string Pattern(char c) => Names.Fold(PlayerName.AlikeTo(c)) switch
    {
        ['*' or '?' or '['] sign => $"[{sign}]",
        [_] letter => letter,
        var letters => $"[{letters}]",
    };
}
