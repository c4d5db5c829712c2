using Vantorel.Engine;

namespace Vantorel;

/// <summary>Places one arena at a time. The old one stays until the next one has come.</summary>
public sealed class ArenasSelector : Component
{
    const int NoArena = -1;

    readonly Subscriptions news = new();
    int requests;
    SceneObject? arena;
    bool alwaysUsesMarkers;
    ActorSide side = ActorSide.b;

    public ArenasMapHolder ArenasMap = null!;

    /// <summary>The template for arenas that the table does not know.</summary>
    public string DefaultArena = "";

    /// <summary>Stands in the middle of the field.</summary>
    public SceneObject ArenaHolder = null!;

    public sealed class ArenaMap
    {
        /// <summary>The arena's number in the game's data.</summary>
        public int Arena;

        /// <summary>It always shows the markers for those who learn the game.</summary>
        public bool UseTraningMarkers;
        public string Prefab = "";
    }

    public bool ArenaExists => arena != null;
    public ArenaSceneViewControllerBase? ArenaSceneViewController { get; private set; }

    /// <summary>The last placement replaced another arena.</summary>
    public bool ArenaChanged { get; private set; }
    public int PreviousArena { get; private set; } = NoArena;

    /// <summary>The number of the one that stands there.</summary>
    public int LastArena { get; private set; } = NoArena;

    /// <param name="complete">Hears whether an arena stands there now.</param>
    public void SetArena(int arena, bool useTrainingMarkers, Action<bool>? complete)
    {
        ArenaChanged = false;
        var request = ++requests;
        var row = ArenasMap.arenas.Find(row => row.Arena == arena);
        alwaysUsesMarkers = row?.UseTraningMarkers ?? false;
        if (ArenaExists && LastArena == arena)
        {
            // A request for another one that is given up now has put it aside.
            ArenaSceneViewController = this.arena!.Get<ArenaSceneViewControllerBase>();
            ArenaSceneViewController?.UseTraningMarkersOnGround(alwaysUsesMarkers || useTrainingMarkers, false);
            complete?.Invoke(true);
            return;
        }
        ArenaSceneViewController = null;
        var code = string.IsNullOrEmpty(row?.Prefab) ? DefaultArena : row.Prefab;
        ArenaObjectsPool.get.request_object_async(code, arrived => Routines.Start(Arrive(arrived)));

        IEnumerator<Wait?> Arrive(SceneObject? arrived)
        {
            Sharpen(arrived, true);
            while (Texture.AreUnderWay)
                yield return null;
            if (request == requests)
            {
                Place(arrived, arena, useTrainingMarkers);
            }
            else
            {
                // Another arena was asked for meanwhile.
                Sharpen(arrived, false);
                arrived?.Destroy();
            }
            complete?.Invoke(request == requests && arrived != null);
        }
    }

    public void RemoveCurrentArena()
    {
        requests++;
        Sharpen(arena, false);
        arena?.Destroy();
        (arena, ArenaSceneViewController, LastArena) = (null, null, NoArena);
    }

    /// <summary>Turns the arena, and those that follow.</summary>
    public void RotateArenaBySide(ActorSide side)
    {
        this.side = side;
        arena?.Rotation = Turn.FromEuler(0, side == ActorSide.b ? 0 : 180, 0);
    }

    protected override void OnEnabled()
    {
        news.Add(UICamera.get.OnScreenDimensionChangeCallback, FitToWindow);
        FitToWindow();
    }

    protected override void OnDisabled() => news.Dispose();

    void FitToWindow() => Sharpen(arena, true);

    void Place(SceneObject? arrived, int number, bool useTrainingMarkers)
    {
        if (LastArena != NoArena)
            (PreviousArena, ArenaChanged) = (LastArena, true);
        LastArena = number;
        Sharpen(arena, false);
        arena?.Destroy();
        arena = arrived;
        Sharpen(arena, true);
        if (arrived == null)
            return;
        ArenaSceneViewController = arrived.Get<ArenaSceneViewControllerBase>();
        ArenaSceneViewController?.OnInstantiate(ArenaSceneViewControllerBase.ArenaViewModeEnum.LOBBY);
        ArenaSceneViewController?.UseTraningMarkersOnGround(alwaysUsesMarkers || useTrainingMarkers, true);
        arrived.SetParent(ArenaHolder, keepWorld: false);
        RotateArenaBySide(side);
        GraphicSettingsMgr.instance.SetCustomGlobalEnvCubemap(side);
    }

    // The painted ground is seen from near only where a battle can be fought: the map shows all arenas, from afar.
    static void Sharpen(SceneObject? arena, bool isNear)
    {
        var renderers = new List<Renderer>();
        arena?.GetAllBelow(renderers, inactiveToo: true);
        foreach (var renderer in renderers)
            renderer.Shared?.GetTexture(ShaderPropertyIDHolder.MainTexture)?.Sharpen(isNear);
    }
}
