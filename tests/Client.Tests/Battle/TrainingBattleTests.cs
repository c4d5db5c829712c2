using System.Numerics;
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Plays the game as a person does who starts the program: with the mouse, and nothing else.</summary>
public sealed class TrainingBattleTests : WindowTest
{
    const int Width = 640, Height = 960;

    /// <summary>So that a battle of minutes takes seconds.</summary>
    const float Speed = 8;

    readonly Errors errors = new();

    public TrainingBattleTests() : base(Width, Height)
    {
        wzLog.RegisterLog(wzLogLevels.ERROR, errors);
        Starter.Begin();
    }

    [Fact]
    public void A_player_drags_cards_until_the_battle_is_over_and_starts_the_next()
    {
        Until(() => Hand is { AllCardsIsVisible: true });
        var leftovers = PlayToTheEnd();
        Until(() => Scene.First<UIFormVorrakBattleResult>()?.PlayAgainButton.Object.GetAbove<CanvasGroup>() is { Alpha: >= 1 });
        Frames(60, 1 / 60.0);
        Click(Scene.First<UIFormVorrakBattleResult>()!.PlayAgainButton.Object);
        Until(() => App.get.VorrakMapView is { BattleFinished: false });
        Until(() => App.get.VorrakMapView is { BattleStarted: true } && Hand is { AllCardsIsVisible: true });
        Frames(30, 1 / 30.0);
        GC.Collect();
        Assert.Equal([], leftovers.Where(left => left.IsAlive).Select(left => left.Target!.GetType().Name));
        errors.ExpectNone();
    }

    [Fact]
    public void A_click_on_a_card_and_one_on_the_field_play_it()
    {
        Until(() => Hand is { AllCardsIsVisible: true });
        Frames(90, 1 / 60.0);
        var battle = App.get.VorrakMapView!;
        var card = Hand!.Cards[0];
        var (code, place) = (card.Code, new Vector2(Width * .4f, Height * .4f));
        var played = new List<int>();
        battle.AIInst.CardDeployedEvent += (deployed, _) => played.Add(deployed);

        Click(card.Object);
        Frames(20, 1 / 60.0);
        Assert.True(Hand.Selected(card));
        Feed(InputEvent.Press(place));
        Assert.Single(battle.PlayerGhostsManager!.Groups);
        Feed(InputEvent.Release(place));
        Frames(12, 1 / 60.0);

        // The command takes two ticks.
        Assert.Equal([code], played);
        Assert.Empty(battle.PlayerGhostsManager.Groups);
        errors.ExpectNone();
    }

    /// <summary>Every tool does that when the lobby's tutorial allows other forms than before.</summary>
    [Fact]
    public void The_hand_comes_back_when_all_forms_are_made_anew()
    {
        Until(() => Hand is { AllCardsIsVisible: true });
        var before = Hand;
        App.get.VorrakMapView!.ActiveTool!.AllowForms();
        Until(() => Hand is { AllCardsIsVisible: true } now && now != before);
        errors.ExpectNone();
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

    static UIFormDeployVorrak? Hand => Scene.First<UIFormDeployVorrak>();

    static void DragACard()
    {
        var card = Hand!.Cards.Find(one => one.Visible)!;
        var (from, to) = (PlaceOf(card.Object), new Vector2(Width * .3f, Height * .45f));
        Feed(InputEvent.Press(from));
        for (var i = 1; i <= 6; i++)
            Feed(InputEvent.Move(Vector2.Lerp(from, to, i / 6f)));
        Feed(InputEvent.Release(to));
    }

    sealed class Errors : wzLogInterface
    {
        readonly List<string> lines = [];

        public void log(wzLogLevels log_level, string message) => lines.Add(message);

        public void ExpectNone() => Assert.True(lines.Count == 0, string.Join('\n', lines));
    }
}
