using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Plays the game as a person does who starts the program: with the mouse, and nothing else.</summary>
public sealed class TrainingBattleTests : EngineTest
{
    const int Width = 640, Height = 960;

    /// <summary>So that a battle of minutes takes seconds.</summary>
    const float Speed = 8;

    readonly Errors errors = new();

    public TrainingBattleTests()
    {
        Window.OpenHidden(Width, Height);
        wzLog.RegisterLog(wzLogLevels.ERROR, errors);
        Starter.Begin();
    }

    [Fact]
    public void A_player_drags_cards_until_the_battle_is_over_and_starts_the_next()
    {
        Until(() => Hand is { AllCardsIsVisible: true });
        var leftovers = PlayToTheEnd();
        Until(() => Scene.First<UIFormMessageBox>() != null);
        Answer();
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true } && Scene.First<UIFormMessageBox>() != null);
        Answer();
        Until(() => App.get.VorrakMapView is { BattleStarted: true } && Hand is { AllCardsIsVisible: true });
        Frames(30, 1 / 30.0);
        GC.Collect();
        Assert.Equal([], leftovers.Where(left => left.IsAlive).Select(left => left.Target!.GetType().Name));
        Assert.Empty(errors.Lines);
    }

    /// <returns>What must be gone when the next battle runs.</returns>
    static WeakReference[] PlayToTheEnd()
    {
        var battle = App.get.VorrakMapView!;
        var played = 0;
        battle.AIInst.CardDeployedEvent += (_, side) => played += side == battle.GetOurSide() ? 1 : 0;
        Clock.Scale = Speed;
        while (!battle.BattleFinished)
        {
            if (battle.GetCardManagerBySide(battle.GetOurSide()).EnergyMgr.EffectiveEnergy >= 6)
                DragACard();
            Frames(5, 1 / 30.0);
        }
        Clock.Scale = 1;
        Assert.InRange(played, 10, 60);
        return [new(battle), new(battle.AIInst), new(battle.BattleProcessorInst), new(battle.ActiveTool), new(battle.MainRendererInst), new(battle.PlayerGhostsManager), new(Hand)];
    }

    static void Answer()
    {
        Frames(60, 1 / 60.0);
        FormTest.Click(Scene.First<UIFormMessageBox>()!.ButtonYes.Object);
        Frames(30, 1 / 60.0);
    }

    static UIFormDeployVorrak? Hand => Scene.First<UIFormDeployVorrak>();

    static void DragACard()
    {
        var card = Hand!.Cards.Find(one => one.Visible)!;
        var (from, to) = (FormTest.PlaceOf(card.Object), new Vector2(Width * .3f, Height * .45f));
        Feed(InputEvent.Press(from));
        for (var i = 1; i <= 6; i++)
            Feed(InputEvent.Move(Vector2.Lerp(from, to, i / 6f)));
        Feed(InputEvent.Release(to));
    }

    static void Feed(InputEvent e)
    {
        Input.Feed(e);
        Frames(1, 1 / 60.0);
    }

    static void Until(Func<bool> reached)
    {
        const int Patience = 900;
        for (var i = 0; i < Patience && !reached(); i++)
            Frames(1, 1 / 60.0);
        Assert.True(reached());
    }

    sealed class Errors : wzLogInterface
    {
        public readonly List<string> Lines = [];

        public void log(wzLogLevels log_level, string message) => Lines.Add(message);
    }
}
