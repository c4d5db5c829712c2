namespace Vantorel;

/// <summary>The camera's flight over the arena, as it is seen behind the wait for an opponent and behind the result.</summary>
sealed class FlyByShot() : TrainingShot("flyby")
{
    protected override double Lead => 0;

    protected override void Begin()
    {
        var screen = (MainVorrakTool)App.get.VorrakMapView!.ActiveTool!;
        screen.RemoveAllForms();
        BubblesHold.Now();
        screen.BeginFlyByBeforeStart(force: true, 0);
    }
}
