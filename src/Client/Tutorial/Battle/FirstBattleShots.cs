using Vantorel.Engine;

namespace Vantorel;

/// <summary>The first battle, at one of Marigold's lines. Until then somebody does what she says.</summary>
sealed class FirstBattleShot : ShotScene
{
    const double FrameLength = 1 / 30.0;

    /// <summary>From 1 to 13.</summary>
    public int Line { get; set; } = 3;

    public override string Name => "first-battle";
    public override double After => 1.2;

    public override void Build() => TrainingGround.Begin(seed: 1, world: "stranger");

    public override double Skip(double seconds)
    {
        for (var pupil = new Pupil(); Pupil.Line != Line; MainLoop.Frame(FrameLength))
            if (App.get.VorrakMapView is { BattleFinished: true })
                throw new VerbException($"The battle is over before line {Line}.");
            else
                pupil.Act();
        return seconds;
    }
}
