using Vantorel.Engine;
using Vorrak;
using Xunit.Abstractions;

namespace Vantorel.Tests;

/// <summary>Plays whole battles with the mouse, and nothing else.</summary>
public sealed class TrainingBattleTests(ITestOutputHelper output) : PlayedBattleTest
{
    /// <summary>So that a battle of minutes takes seconds.</summary>
    const float Speed = 8;

    const double LongFrame = 1 / 20.0;

    [Fact]
    public void A_player_drags_cards_until_the_battle_is_over_and_starts_the_next()
    {
        AwaitHand();
        var leftovers = WhatBelongsToTheBattle();
        Assert.InRange(PlayToTheEnd(), 10, 80);
        PlayAgain();
        GC.Collect();
        Assert.Equal([], leftovers.Where(left => left.IsAlive).Select(left => left.Target!.GetType().Name));
        Assert.True(VorrakCamera.get is { CameraControlledByFlyby: false, OrthoCamera.Enabled: true });
    }

    /// <summary>
    /// The same battle in two arenas by turns: what is made once and kept has been made after the first few, and nothing may grow from then on.
    /// </summary>
    [Fact]
    public void Ten_battles_leave_memory_as_it_was()
    {
        const int Battles = 10, WarmUp = 4;
        const long HeapNoise = 400_000;
        DebugTool.MirrorDeploy = true;
        var first = LibModel.Instance.OurCurrentArena;
        AwaitHand();
        List<Holdings> after = [];
        while (after.Count < Battles)
        {
            MakeShortAndLively();
            CinematicaFlyByController.FlyByAnimationName = "flyby_1";
            PlayToTheEnd();
            PlayAgain(first + after.Count % 2);
            after.Add(Holdings.Now());
            output.WriteLine($"{after[^1]}");
        }
        var (early, late) = (after[WarmUp - 1], after[^1]);
        Assert.Equal(early with { Heap = 0 }, late with { Heap = 0 });
        Assert.InRange(late.Heap, 0, early.Heap + HeapNoise);
    }

    [Fact]
    public void The_way_back_leaves_a_training_battle_at_once()
    {
        AwaitHand();
        LibModel.Instance.Set("user", "tutor", "completed", 1);
        Drag(Hand.Card1, Seen(10, 4));
        Feed(InputEvent.Press(Key.Escape), InputEvent.Release(Seen(10, 4)));
        Assert.Equal(AppState.VorrakBuilder, App.get.AppState);
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true } && Scene.First<UIFormDeployVorrak>() == null);
        Frames(5);
        Assert.Null(Scene.First<GhostPlateViewController>());
    }

    static WeakReference[] WhatBelongsToTheBattle() =>
        [new(Battle), new(Battle.AIInst), new(Battle.BattleProcessorInst), new(Screen), new(Battle.MainRendererInst),
            new(Battle.PlayerGhostsManager), new(Hand)];

    // With oil to spare, half a minute sees every card.
    static void MakeShortAndLively()
    {
        const int Seconds = 30, Seed = 7, TicksForAPoint = 10;
        Battle.AIInst.SetBattleLength(Seconds * Battle.AIInst.TicksPerSecond);
        Battle.AIInst.SetBattleOvertime(0);
        foreach (var cards in (ReadOnlySpan<CardDeployManager>)[OurCards, Battle.GetCardManagerBySide(ActorSide.r)])
        {
            cards.InitDeck(Seed, Battle.GetBattleOptions().blue.GetDeck());
            cards.Init(10, 10, TicksForAPoint, -1, -1);
        }
    }

    /// <summary>Plays a card whenever there is oil to spare: on the side from which the others come, else on the left.</summary>
    /// <returns>How many cards we have played.</returns>
    static int PlayToTheEnd()
    {
        var (battle, played) = (Battle, 0);
        battle.AIInst.CardDeployedEvent += (_, side) => played += side == battle.GetOurSide() ? 1 : 0;
        new PaceHold().Begin(Speed);
        for (var turn = 0; !battle.BattleFinished; turn++)
        {
            if (OurCards.EnergyMgr.EffectiveEnergy >= 6 && Hand.Cards[turn % 4] is { Visible: true } card)
            {
                var threat = battle.AIInst.Actors.Find(actor => actor is { Side: ActorSide.r, Properties.IsUnit: true, ActorData.Dead: false });
                var to = Seen(12.5f, threat?.Position.y < 9000 ? 3.5f : 14.5f);
                Drag(card, to);
                Feed(InputEvent.Release(to));
            }
            Frames(3, LongFrame);
        }
        return played;
    }

    /// <summary>Goes home from the result, and into the next battle.</summary>
    static void PlayAgain(int? arena = null)
    {
        Until(() => Scene.First<UIFormVorrakBattleResult>()?.ReturnButton.Object.GetAbove<CanvasGroup>() is { Alpha: >= 1 }, LongFrame);
        Frames(20, LongFrame);
        Click(Scene.First<UIFormVorrakBattleResult>()!.ReturnButton.Object);
        Until(() => App.get.VorrakBuilderMapView is { Initialized: true }, LongFrame);
        if (arena != null)
            LibModel.Instance.Set("user", "stats", "current_arena", arena.Value);
        LibModel.Instance.Commit(clear: true, saveChangesToApply: true);
        Frames(10, LongFrame);
        App.get.Enter(new() { IsOffline = true, Chance = new(1) });
        AwaitHand(LongFrame);
    }

    /// <summary>All that the program holds: bytes of the managed heap, objects of the scene, and what lies on the graphics card.</summary>
    readonly record struct Holdings(long Heap, int Objects, GpuHoldings Graphics)
    {
        // How much lies ready in the pool depends on the liveliest moment so far.
        public static Holdings Now()
        {
            Frames(40, LongFrame);
            ArenaObjectsPool.get.Clear();
            Frames(2, LongFrame);
            return new(GC.GetTotalMemory(forceFullCollection: true), Scene.Roots.Sum(Count), GpuHoldings.Count());
        }

        static int Count(SceneObject top) => 1 + top.Children.Sum(Count);
    }
}
