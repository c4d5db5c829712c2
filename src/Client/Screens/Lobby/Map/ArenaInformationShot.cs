/*
 * Builds a starting world, puts the player into arena 1 and opens that arena's information without
 * a map view, to be taken as a picture.
 */
namespace Vorrak;

/// <summary>What there is to know about Orchard Steps</summary>
sealed class ArenaInformationShot : ScreenShot
{
    const int OrchardSteps = 1;

    public override string Name => "screen-arena";

    protected override void Show()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        rules.Model.Set("user", "stats", "current_arena", OrchardSteps);
        new InfoAboutArenaTool(null, OrchardSteps).SetupTool();
    }
}
