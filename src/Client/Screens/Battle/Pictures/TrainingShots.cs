using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The training battle as its player sees it, at one of its moments. Until then a bot plays his cards.</summary>
abstract class TrainingShot(string moment) : ShotScene
{
    const float Speed = 10;
    const double FrameLength = 1 / 30.0;

    readonly PaceHold hurry = new();

    /// <summary>Seconds until the moment can be seen: what moved too fast comes to itself first.</summary>
    protected virtual double Lead => 1.5;

    public int Seed { get; set; } = 1;
    public int Arena { get; set; } = 3;
    public bool Red { get; set; }

    public override string Name => "training-" + moment;

    public override void Build()
    {
        (DebugTool.AUTOPLAY, DebugTool.PlayForRed) = (true, Red);
        TrainingGround.Begin(Seed, settle: Settle);
        LibModel.Instance.Set("user", "stats", "current_arena", Arena);
        LibModel.Instance.Commit(clear: true, saveChangesToApply: false);
    }

    public override double Skip(double seconds)
    {
        while (App.get.VorrakMapView is not { BattleStarted: true } battle || !IsThere(battle))
        {
            if (App.get.VorrakMapView is { BattleFinished: true })
                throw new VerbException($"The battle of seed {Seed} is over before that moment. Try another seed.");
            // The players are introduced in real time, which the battle must not run away from.
            hurry.Begin(Scene.First<UIFormDeployVorrak>() == null ? 1 : Speed);
            MainLoop.Frame(FrameLength);
        }
        hurry.End();
        Begin();
        return seconds + Lead;
    }

    /// <summary>Makes another battle of the training.</summary>
    protected virtual BattleKind Settle(BattleKind usual) => usual;

    /// <summary>Unless a picture says otherwise, its moment is half a minute into the battle.</summary>
    protected virtual bool IsThere(VorrakMapView battle) => battle.TimeLeft() <= 150;

    protected virtual void Begin() { }
}

/// <summary>The first cards have been dealt, and nobody has played one.</summary>
class TrainingStart(string moment) : TrainingShot(moment)
{
    public TrainingStart() : this("start") { }

    protected override double Lead => 1.8;

    public override void Build()
    {
        base.Build();
        DebugTool.AUTOPLAY = false;
    }

    protected override bool IsThere(VorrakMapView battle) => Scene.First<UIFormDeployVorrak>() != null;
}

/// <summary>The player holds a card over the field.</summary>
sealed class TrainingDrag() : TrainingShot("drag")
{
    const int Moment = 40;

    protected override bool IsThere(VorrakMapView battle) => battle.AIInst.CurrentTick >= Moment * battle.AIInst.TicksPerSecond;

    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        Routines.Start(Steps());
    }

    static IEnumerator<Wait?> Steps()
    {
        yield return Wait.Game(.5f);
        var hand = Scene.First<UIFormDeployVorrak>()!;
        var (from, to) = (hand.Cards.Find(one => one.Visible)!.rectTransform.MiddleOnScreen(),
            new Vector2(Window.Width / 2 - Window.Height * .08f, Window.Height * .47f));
        Input.Feed(InputEvent.Press(from));
        for (var i = 1; i <= 10; i++)
        {
            yield return null;
            Input.Feed(InputEvent.Move(Vector2.Lerp(from, to, i / 10f)));
        }
    }
}

/// <summary>The figures of how well the game keeps up, with all their graphs.</summary>
sealed class TrainingOverlay() : TrainingShot("overlay")
{
    protected override double Lead => 14;

    protected override void Begin()
    {
        FpsCounter.get.Show(true);
        Scene.First<Statistics>()!.ShowGraphs(true);
    }
}

/// <summary>The player has taken the way back.</summary>
sealed class TrainingHome() : TrainingShot("home")
{
    protected override double Lead => 0;

    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        App.get.ToBuilder();
    }
}

sealed class TrainingMinute() : TrainingShot("minute")
{
    protected override bool IsThere(VorrakMapView battle) => battle.TimeLeft() <= 61;
}

/// <summary>Overtime comes early here, while both sides still have all their lights.</summary>
sealed class TrainingOvertime() : TrainingShot("overtime")
{
    const int Moment = 45;

    protected override double Lead => 3;

    protected override bool IsThere(VorrakMapView battle)
    {
        battle.AIInst.SetBattleLength(Moment * battle.AIInst.TicksPerSecond);
        return battle.RealOvertimeWas();
    }
}

sealed class TrainingEnd() : TrainingShot("end")
{
    protected override double Lead => 9;

    protected override bool IsThere(VorrakMapView battle) => battle.BattleFinished;
}

/// <summary>The way into a training battle, from the loading screen on.</summary>
sealed class ProgramStart : ShotScene
{
    public override string Name => "start";

    public override void Build() => TrainingGround.Begin(seed: 1);
}

/// <summary>The Captain sits there, and could be woken.</summary>
class TrainingHero(string moment) : TrainingShot(moment)
{
    const int Early = 300;

    public TrainingHero() : this("hero") { }

    protected override double Lead => 4;

    protected override bool IsThere(VorrakMapView battle) => battle.AIInst.CurrentTick >= Early;

    protected override void Begin() => DebugTool.AUTOPLAY = false;
}

/// <summary>The player has clicked a card, and looks for a place with the mouse.</summary>
sealed class TrainingHover() : TrainingShot("hover")
{
    protected override void Begin()
    {
        DebugTool.AUTOPLAY = false;
        var card = Scene.First<UIFormDeployVorrak>()!.Card3.rectTransform.MiddleOnScreen();
        Input.Feed(InputEvent.Press(card));
        Input.Feed(InputEvent.Release(card));
        Input.Feed(InputEvent.Move(new(Window.Width * .45f, Window.Height * .47f)));
    }
}

/// <summary>The Captain is awake, and on his way to the Pennant.</summary>
sealed class TrainingCaptain() : TrainingHero("captain")
{
    protected override void Begin()
    {
        base.Begin();
        var battle = App.get.VorrakMapView!;
        battle.GetCardManagerBySide(battle.GetOurSide()).EnergyMgr.AddEnergy(EnergyManager.MAX_ENERGY);
        Scene.First<UIFormDeployVorrak>()!.ActivateHeroClicked();
        wzTimer.Wait(2, () => ((MainVorrakTool)battle.ActiveTool!).UseCard(12500, 10500, HeroicCardsHelper.AttractorCode, 1, battle.GetOurSide()));
    }
}

/// <summary>The player takes a card and drops it on the field, and the next one comes. Take several moments.</summary>
sealed class TrainingPlay() : TrainingStart("play")
{
    protected override void Begin() => Routines.Start(Steps());

    IEnumerator<Wait?> Steps()
    {
        yield return Wait.Real((float)Lead);
        Scene.First<UIFormDeployVorrak>()!.SimulateDrag(3, new Vector2(Window.Width / 2, Window.Height * .4f), .4f, null);
    }
}
