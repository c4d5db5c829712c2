using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps the player's bridge, which stays alive behind every battle.</summary>
public sealed class ArenaLobbyMgr : SubsystemMgrBase<ArenaLobbyMgr>
{
    const string LOBBY_PREFAB_NAME = "Cockpit";

    SceneObject? lobby;

    public CockpitController? Cockpit { get; private set; }
    public bool IsVisible => lobby?.ActiveInTree ?? false;

    public void SetLobbyVisible(bool in_isVisible)
    {
        lobby?.Active = in_isVisible;
        if (in_isVisible)
            ArenaListinerPositionMgr.instance.SetListinerPosition(ArenaListinerPositionMgr.LISTINER_POSITION_TYPE.COCKPIT);
    }

    protected override void OnMgrCreated()
    {
        lobby = ArenaObjectsPool.get.request_object(LOBBY_PREFAB_NAME);
        Cockpit = lobby?.Get<CockpitController>();
        Cockpit?.OnInstantiate();
        // Some runs of the game begin in a battle.
        lobby?.Active = false;
    }
}
