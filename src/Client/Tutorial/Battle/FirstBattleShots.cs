using Vantorel.Engine;

namespace Vantorel;

/// <summary>The first battle, at one of Marigold's lines. Until then somebody does what she says.</summary>
sealed class FirstBattleShot : ShotScene
{
    const double FrameLength = 1 / 30.0;

    /// <summary>From 1 to 13; what comes after the last one is the end of the battle.</summary>
    public int Line { get; set; } = 3;

    public override string Name => "first-battle";
    public override double After => 1.2;

    public override void Build() => TrainingGround.Begin(seed: 1, world: "stranger");

    public override double Skip(double seconds)
    {
        for (var pupil = new Pupil(); Pupil.Line != Line && App.get.VorrakMapView is not { BattleFinished: true }; MainLoop.Frame(FrameLength))
            pupil.Act();
        return seconds;
    }
}
