namespace Vantorel;

/// <summary>The squads that the player keeps an eye on, as the server has told them.</summary>
public sealed class FavouriteSquads : ClassSingleton<FavouriteSquads>
{
    readonly OrderedDictionary<int, SyncData.SquadInfo> squads = [];

    /// <summary>They have changed here since the server told them last, or it has not told them yet.</summary>
    public bool shouldRefresh { get; set; } = true;

    public List<IScrollItemData> Squads => [.. squads.Values];

    public void Clear() => squads.Clear();

    public void Add(SyncData.SquadInfo squad)
    {
        squad.is_favorite = true;
        squads[squad.id] = squad;
        shouldRefresh = true;
    }

    public void Remove(SyncData.SquadInfo squad)
    {
        squad.is_favorite = false;
        squads.Remove(squad.id);
        shouldRefresh = true;
    }
}
