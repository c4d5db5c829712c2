/*
 * Accepts a challenge to a battle that the player can't join, being in no squad. The client marks
 * the battle as friendly and leaves the Bridge at once; after the refusal it returns, gives the
 * reason and clears BattleKind.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>The ways from the Bridge into a friendly evening, and back when there is none.</summary>
public sealed class FriendlyEveningTests : StartedGameTest
{
    [Fact]
    public void Who_accepts_a_challenge_in_vain_hears_why_on_the_Bridge()
    {
        using var server = StartGameOn(folder => new(folder) { StartingWorld = "practised" });
        ChooseName();
        App.get.VorrakBuilderMapView!.ActiveTool!.friendly_battle_mode(new() { ["battle_id"] = 99 });
        Assert.True(App.get.BattleKind!.IsFriendly);
        Await(() => App.get.VorrakBuilderMapView == null, 0.05);
        var told = "";
        Await(() =>
        {
            // Only a message on the rebuilt Bridge counts, and its text is kept for the comparison
            // below.
            if (App.get.VorrakBuilderMapView is { Initialized: true } && Scene.First<UITextMessage>() is { message: { } message })
                told = message;
            return told != "";
        }, 0.05);
        Assert.Equal(L10N.GetLocalizedOrInputValue("squad_not_in_squad_msg"), told);
        AwaitLobby();
        Assert.Null(App.get.BattleKind);
    }
}
