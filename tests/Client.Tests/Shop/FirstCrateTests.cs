/*
 * Opens the free crate in a running game, notes what comes out, then ends the connection and
 * starts again to compare. What is owned is read from the model before and after, and the contents
 * from the form's widgets in between.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The first crate of a new player, in the whole game.</summary>
public sealed class FirstCrateTests : StartedGameTest
{
    [Fact]
    public void What_was_seen_coming_out_is_owned_after_the_next_start()
    {
        StartGame();
        var before = Owned();
        Click(Scene.First<UIFormFreeAndStarsPack>()!.FreePackStatus.Object);
        Await(() => Scene.First<UIFormPackInfo>() is { IsAnimating: true }, 0.05);
        var form = Scene.First<UIFormPackInfo>()!;
        Await(() =>
        {
            // A presentation is sent away whenever one is up, so that the crate goes on emptying.
            Scene.First<UIFormCardsDiscovered>()?.Hide();
            return !form.IsAnimating;
        }, 0.05);
        var seen = ((UIDeckPackContentItemWidget)form.PackContentDeck.Widget!).Items.Select(item => item.Data!).ToList();
        var brass = seen.Where(item => item.Code == 0).Sum(item => item.ResourceReward!.Value);
        // Code 0 marks a resource, anything else a card. A card that came out twice would throw
        // here.
        var cards = seen.Where(item => item.Code != 0).ToDictionary(item => item.Code, item => item.Count);
        Assert.Equal(4, cards.Values.Sum());
        // The bar must show the new sum before the game is ended.
        Await(() => !UIFormResources.lockUpdateResources && Scene.First<UIFormResources>()!.MineralsCounter.CounterValue == before.Brass + brass, 0.05);
        Network.End();

        StartGame();
        Assert.Equal(before.Brass + brass, Owned().Brass);
        foreach (var (card, count) in cards)
            before.Cards[card] = before.Cards.GetValueOrDefault(card) + count;
        Assert.Equal(before.Cards.OrderBy(card => card.Key), Owned().Cards.OrderBy(card => card.Key));
    }

    static (int Brass, Dictionary<int, int> Cards) Owned() => (Rules.Model.VorrakMinerals, Rules.Model.our_world!.Map("vx_techs")!.Keys
        .ToDictionary(int.Parse, card => Rules.Model.GetFromOurWorldNoDry("vx_techs", card, "count")));
}
