using Vantorel.Engine;

namespace Vorrak;

/// <summary>The map of somebody on his way from Reedwater to Coral Yard</summary>
class MapShot : ShotScene
{
    const int Reedwater = 2, Fame = 610;

    public override string Name => "screen-map";
    public override double After => 6;

    protected virtual int PreviousArena => -1;

    public override void Build()
    {
        Services.StartWithContent();
        App.Create();
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, "practised");
        rules.Model.Set("user", "stats", "current_arena", Reedwater);
        (rules.User.displayName, rules.User.fame) = ("Marlow", Fame);
        ArenaEnvironmentMgr.Init();
        new ArenasSelectorTool(view: null, parentTool: null, PreviousArena).SetupTool();
    }
}

/// <summary>The same player has just risen from Orchard Steps.</summary>
sealed class MapRiseShot : MapShot
{
    public override string Name => "screen-map-rise";
    public override double After => 12;

    protected override int PreviousArena => 1;
}
