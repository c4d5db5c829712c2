/*
 * Builds the Hangar with neither a lobby view nor a previous screen, then runs the scene's steps
 * as a routine: none in the base scene, a press on one card in the derived one.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The Hangar as the player finds it, coming from the Bridge.</summary>
class HangarDeckShot : ShotScene
{
    public override string Name => "screen-hangar";
    public override double After => 3;

    public override void Build()
    {
        Services.StartWithContent();
        App.Create();
        ResourcesBarShot.OpenBar("practised");
        RulesContext.Client.Config.Constants.heroes_in_deck = 1;
        SceneRenderMgr.Init();
        ArenaHangarMgr.Init();
        // Without a view, the passage has no lobby to wait for before it shows the Hangar.
        var screen = new DeckAndHeroManagementTool(view: null, previousTool: null);
        screen.SetupTool();
        Routines.Start(Steps(screen));
    }

    protected virtual IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        yield break;
    }
}

/// <summary>He has pressed a card of his deck.</summary>
sealed class HangarCardShot : HangarDeckShot
{
    const float Look = 1.5f;

    public override string Name => "screen-hangar-card";

    protected override IEnumerator<Wait?> Steps(DeckAndHeroManagementTool screen)
    {
        // Deck is null until its form is set up, and CardClicked ignores a press while the deck
        // isn't shown.
        yield return Wait.Real(Look);
        CardWidgets.Below(screen.Deck!.CardsLayout.Grid.Object)[6].OnCardItemClicked();
    }
}
