namespace Vantorel;

/// <summary>What testers hear of the cards</summary>
sealed class SoundAuditionShot : ScreenShot
{
    public override string Name => "screen-sound-audition";

    protected override void Show() => new SoundAuditionTool(null).SetupTool();
}
