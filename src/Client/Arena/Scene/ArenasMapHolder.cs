namespace Vantorel;

/// <summary>Which template shows which arena.</summary>
public sealed class ArenasMapHolder
{
    public List<ArenasSelector.ArenaMap> arenas = [];
}
