namespace Vantorel;

/// <summary>A replay in full swing, with both hands</summary>
sealed class ReplayShot() : TrainingShot("replay")
{
    public override void Build()
    {
        base.Build();
        ReplayHelper.instance.ActualReplay = ReplayExamples.Make(Seed, Red);
    }
}
