namespace Vantorel;

/// <summary>Asks the server about squads. No screen shows one yet, so nothing is asked.</summary>
public sealed class SquadDataLoaderHelper : ClassSingleton<SquadDataLoaderHelper>
{
    /// <summary>The player is founding one right now.</summary>
    public static bool CreatingSquad { get; set; }

    /// <summary>Everything about the player's squad has arrived.</summary>
    public Action? OurSquadDataLoadingComplete;

    public void GetSquadInfo(int squad_id, bool force, bool our) => wzLog.InfoOnce(nameof(SquadDataLoaderHelper), "Squads are not loaded yet.");
}
