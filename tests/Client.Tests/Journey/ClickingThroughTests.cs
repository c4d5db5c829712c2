/*
 * Presses without thinking, by mouse or by Enter, and checks that the presses left over from a
 * crate or a battle's result start no battle. The first test counts the presses made after the
 * Bridge is back, then waits a little and shows that a deliberate press does work. The second does
 * the same with Enter on the result of a battle.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Somebody who presses on and on, once a second, until a crate has shown all that it holds.</summary>
public sealed class ClickingThroughTests : PlayedGameTest
{
    /// <summary>So long it takes him to see that the crate is gone.</summary>
    const int PressesTooMany = 3;

    static UIFormCentralMonitors Desk => Scene.First<UIFormCentralMonitors>()!;

    protected override ServerSettings Settle(ServerSettings usual) => base.Settle(usual) with { StartingWorld = "new" };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_clicks_through_a_crate_finds_himself_on_the_Bridge_and_in_no_battle(bool byMouse)
    {
        StartGame();
        ChooseName();
        // Kept as a point from before the crate opens, so each later click falls there, whatever
        // covers the button.
        var battle = PlaceOf(Desk.BattleButton.Object);
        Click(Scene.First<UIFormFreeAndStarsPack>()!.FreePackStatus.Object);
        for (var tooMany = 0; tooMany < PressesTooMany;)
        {
            Idle(1);
            // Only presses made on the Bridge count, so the loop lasts as long as the crate does.
            tooMany += Visitor.IsOnBridge ? 1 : 0;
            PressAgain();
        }
        Idle(1);
        Assert.True(Visitor.IsOnBridge, OnScreen());

        // Whoever has looked at it means what he presses.
        Idle(2);
        PressAgain();
        AwaitBattle();

        void PressAgain()
        {
            if (byMouse)
                Click(battle);
            else
                Strike(Key.Enter);
        }
    }

    [Fact]
    public void Whoever_strikes_Enter_once_too_often_after_a_battle_begins_no_other_one()
    {
        StartGame();
        ChooseName();
        // Brings the result up as the battle starts; the flag is static, so Dispose must lower it
        // for other tests.
        DebugTool.ShowFormBattleResultOnBattleStart = true;
        App.get.Enter(new() { IsOffline = true });
        Watch("the result", static () => Scene.First<UIFormVorrakBattleResult>() is { BottomButtonsContentAlphaGroup.Interactable: true });
        for (var strikes = 0; strikes < 3; strikes++)
        {
            Strike(Key.Enter);
            Idle(0.5);
        }
        Idle(3);
        Assert.True(Visitor.IsOnBridge, OnScreen());
    }

    public override void Dispose()
    {
        DebugTool.ShowFormBattleResultOnBattleStart = false;
        base.Dispose();
    }
}
