using Vantorel.Engine;

namespace Vantorel;

/// <summary>The training battle as the player sees it, from the start of the program.</summary>
sealed class TrainingShot : ShotScene
{
    public override string Name => "training";

    public override void Build()
    {
        wzLog.addConsoleLoggers();
        Starter.Begin();
    }
}
