using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The Bridge as a player finds it after a won battle.</summary>
class BridgeShot : ShotScene
{
    public override string Name => "screen-bridge";
    public override double After => 2.5;

    public int Arena;

    public override void Build()
    {
        Services.StartWithContent();
        App.Create();
        ResourcesBarShot.OpenBar("practised");
        SceneRenderMgr.Init();
        ArenaLobbyMgr.Init();
        SceneRenderMgr.instance.SetArena(Arena, false, null);
        // At home only the Bridge is drawn.
        VorrakCamera.get.TransitionCamera.Enabled = false;
        Fill(LibModel.Instance.our_world!);
        new MainVorrakBuilderTool(view: null, toTrainingBattle: true).SetupTool();
        Show(ArenaLobbyMgr.instance.Cockpit!);
    }

    // Three crates: one is up, one on its way, one waits. The Star Crate lacks three Stars.
    protected virtual void Fill(JsonMap world)
    {
        var (now, stats) = (RulesContext.Client.ServerTimeSec, world.Map("user")!.Map("stats")!);
        (stats["current_arena"], stats["fame"]) = (Arena, 4655);
        world["vx_packs"] = new JsonMap
        {
            ["1st"] = new JsonMap { ["pack_code"] = 101, ["unlocked"] = 1 },
            ["2nd"] = new JsonMap { ["pack_code"] = 102, ["at"] = now + 8040 },
            ["3rd"] = new JsonMap { ["pack_code"] = 103 },
            ["free"] = new JsonMap { ["at"] = now + 8040 },
            ["stars"] = new JsonMap { ["stars"] = 7 },
        };
    }

    protected virtual void Show(CockpitController bridge)
    {
        bridge.CockpitAvatarCtr.SetWinEmotion();
    }
}

/// <summary>The same while nothing counts down</summary>
sealed class BridgeAtRestShot : BridgeShot
{
    public override string Name => "screen-bridge-new";

    protected override void Fill(JsonMap world) { }
}

/// <summary>The same while the player looks to the left, at his deck.</summary>
class BridgeTurnedShot : BridgeShot
{
    public override string Name => "screen-bridge-turned";

    protected virtual float Side => -1;

    protected override void Show(CockpitController bridge)
    {
        base.Show(bridge);
        Routines.Start(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            bridge.DragRotationScroll.SetLogicPosition(new Vector2(Side, 0));
        }
    }
}

/// <summary>To the right hangs the league of the player's squad.</summary>
sealed class BridgeLeagueShot : BridgeTurnedShot
{
    public override string Name => "screen-bridge-league";

    protected override float Side => 1;

    protected override void Fill(JsonMap world)
    {
        LeagueExample.Fill(LeagueStatus.Participating);
        LibModel.Instance.Set("user", "resources", "squad_tokens", 3);
    }
}

/// <summary>Another evening, far up in the league of arenas.</summary>
sealed class BridgeAtNightShot : BridgeShot
{
    public BridgeAtNightShot() => Arena = 8;

    public override string Name => "screen-bridge-night";
}

/// <summary>A hand shows a new player that he can look around, and drags the view to the right; "--strip 8 --every .4" shows all of its way.</summary>
sealed class BridgeHintShot : BridgeShot
{
    const float HandComes = 2;

    public override string Name => "screen-bridge-hint";

    protected override void Show(CockpitController bridge)
    {
        base.Show(bridge);
        new Hand().SetupTool();
    }

    sealed class Hand : ToolBase
    {
        public Hand() : base(null) =>
            HasForm<UIFormCockpitCameraRotation>(static form => form.StartDragSimulation(static () => { }, HandComes, finalDelay: 0));

        public override bool CheckFormsInModel() => false;
    }
}

/// <summary>With every Outfit there is</summary>
sealed class BridgeDressedShot : BridgeShot
{
    public override string Name => "screen-bridge-outfits";

    protected override void Show(CockpitController bridge)
    {
        base.Show(bridge);
        foreach (var code in RulesContext.Client.Config.Value<JsonMap>("skins")!.Keys)
            LibModel.Instance.Set("skins", code, "available", 1);
        LibModel.Instance.RefreshSkins();
    }
}
