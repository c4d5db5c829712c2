namespace Vantorel;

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
        new Page().SetupTool();
    }

    sealed class Page : ToolBase
    {
        public Page() : base(null) => HasWindow<UIInfoAboutArenaContentWidget>(new Vorrak.UWData(), static (page, window) =>
        {
            var arena = InfoAboutArenaData.Of(OrchardSteps);
            window.SetFormTitle(arena.ArenaName);
            page.RefreshBase(arena);
        });
    }
}
