using System.Numerics;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A test that starts the program and plays it as a person does. It fails by any error in the log.</summary>
public abstract class PlayedBattleTest : WindowTest
{
    protected const int Width = 640, Height = 960;
    protected const double Frame = 1 / 60.0;

    readonly LoggedErrors errors;

    protected PlayedBattleTest() : base(Width, Height)
    {
        errors = new();
        TrainingGround.Begin(seed: 1, settle: Settle);
    }

    protected static VorrakMapView Battle => App.get.VorrakMapView!;
    protected static MainVorrakTool Screen => (MainVorrakTool)Battle.ActiveTool!;
    protected static UIFormDeployVorrak Hand => Screen.GetForm<UIFormDeployVorrak>()!;
    protected static CardDeployManager OurCards => Battle.GetCardManagerBySide(Battle.GetOurSide());

    public override void Dispose()
    {
        DebugTool.PlayForRed = DebugTool.MirrorDeploy = DebugTool.ShowFormBattleResultOnBattleStart = false;
        CinematicaFlyByController.FlyByAnimationName = "";
        base.Dispose();
        GC.SuppressFinalize(this);
        errors.AssertNone();
    }

    /// <summary>What the first battle is, unless it is a usual training.</summary>
    protected virtual BattleKind Settle(BattleKind usual) => usual;

    /// <summary>The errors so far that say this were to be expected.</summary>
    protected void Forgive(string words) => errors.Forgive(words);

    /// <summary>Runs frames until a battle runs and its first cards lie in the hand.</summary>
    protected static void AwaitHand(double frame = Frame)
    {
        Until(() => App.get.VorrakMapView is { BattleStarted: true, BattleFinished: false } && Hand is { IsInUse: true }, frame);
        Until(() => Hand.Cards.Take(4).All(card => card is { Visible: true, IsFlying: false, Object.LocalScale.X: > .99f }), frame);
    }

    /// <summary>Runs frames until the battle has begun, and takes all oil from the other side.</summary>
    protected static void AwaitBattleWithIdleBot()
    {
        Until(() => App.get.VorrakMapView is { BattleStarted: true });
        Battle.GetCardManagerBySide(Battle.GetOpponentSide()).Init(0, 0, 0, -1, -1);
    }

    /// <summary>Takes a card out of the hand, and holds it there.</summary>
    protected static void Drag(UIArenaDeployWidget card, Vector2 to) => Drag(PlaceOf(card.Object), to);

    /// <summary>Where a point of the field is seen, which is given in metres.</summary>
    internal static Vector2 Seen(float x, float z) => VorrakCamera.get.GetActiveCamera().ToScreen(new(x, 0, z)).AsVector2();
}
