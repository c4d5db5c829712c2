using Vantorel.Engine;

namespace Vantorel;

/// <summary>A battle as the ten cameras of replays film it, one a second. Take ten moments.</summary>
sealed class ReplayCameraShot() : TrainingShot("cameras")
{
    const int Cameras = 10;

    protected override double Lead => 0;

    protected override void Begin()
    {
        var screen = (MainVorrakTool)App.get.VorrakMapView!.ActiveTool!;
        screen.RemoveAllForms();
        Routines.Start(Steps());

        IEnumerator<Wait?> Steps()
        {
            for (var camera = 1; camera <= Cameras; camera++)
            {
                screen.StartCinematicFlyBy(camera);
                yield return Wait.Real(1);
            }
        }
    }
}
