using Vantorel.Engine;

namespace Vantorel;

/// <summary>What belongs to one modal form: its canvas, and the work that is to bring the form there.</summary>
public sealed class ModalCanvas(FormCanvases canvases)
{
    Job? attaching;
    bool isGivenUp;

    public Canvas Canvas { get; } = canvases.Cover();

    public void NextFrame(Action attach)
    {
        if (!isGivenUp)
            attaching = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            attach();
        }
    }

    public void GiveUp()
    {
        if (isGivenUp)
            return;
        isGivenUp = true;
        JobHelper.kill_job(attaching);
        canvases.GiveUp(Canvas);
    }
}
