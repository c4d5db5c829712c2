/*
 * Lets a player without a name try to found a squad, which the server refuses. The client takes
 * the price and sets CreatingSquad before the answer comes; the refusal then brings a new world,
 * the old sum and the papers with what was typed last. If the player has left the window
 * meanwhile, it stays closed.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A squad that the server does not let the player found.</summary>
public sealed class FoundingTests : StartedGameTest
{
    const string Name = "Patient Otters";

    protected override ServerSettings Settle(ServerSettings usual) => usual with { StartingWorld = "practised" };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_refusal_brings_the_price_back_and_the_papers_as_they_were(bool hasLeft)
    {
        StartGame();
        // Whoever has no name founds nothing.
        var before = App.get.VorrakBuilderMapView!;
        var window = new SquadTool(before, "CreateTab");
        window.SetupTool();
        before.ActiveTool!.AddChildTool(window);
        Until(static () => Papers() != null);
        var brass = Rules.Model.VorrakMinerals;
        Papers()!.SquadNameInput.Message = "Hasty Otters";
        Papers()!.OnCreateSquad();
        Until(static () => Scene.First<UIFormMessageBox>()?.IsIdleState() == true);
        Scene.First<UIFormMessageBox>()!.YesClickHandler();
        // Both must be seen before the refusal, or the restored price below would prove nothing.
        Until(() => Rules.Model.VorrakMinerals < brass && SquadDataLoaderHelper.CreatingSquad);
        if (hasLeft)
            before.ActiveTool.RemoveChildTool();
        else
            // Another name stands there when the new world closes the papers.
            Papers()!.SquadNameInput.Message = Name;

        // The refusal builds a new map view, so waiting for a different object keeps the old one
        // from passing for it.
        Await(() => App.get.VorrakBuilderMapView is { Initialized: true } now && now != before, 0.02);
        Frames(60);
        Assert.Equal((brass, false), (Rules.Model.VorrakMinerals, SquadDataLoaderHelper.CreatingSquad));
        Assert.Equal(hasLeft ? null : Name, Papers()?.SquadNameInput.Message);
        Assert.NotEqual(false, Papers()?.Content.Active);
    }

    static UICreateSquadContentWidget? Papers() => Scene.First<UICreateSquadContentWidget>();
}
