namespace Vantorel;

/// <summary>The values that were written since the last commit, in the order of the first writes, each with what it was before.</summary>
public sealed class TLog : OrderedDictionary<WorldPath, int>;
