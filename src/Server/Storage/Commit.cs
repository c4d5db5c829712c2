namespace Vantorel;

/// <summary>What the store has written at once, for the second one to do the same.</summary>
/// <param name="Number">Each has a higher one than the last.</param>
/// <param name="Before">The number of the last.</param>
sealed record Commit(long Number, long Before, IReadOnlyList<Commit.Change> Changes)
{
    /// <param name="Records">How many it has changed.</param>
    public readonly record struct Change(string Sql, object?[] Values, int Records);
}
