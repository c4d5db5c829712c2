using Vantorel.Engine;

namespace Vantorel;

/// <summary>What belongs to one modal form: its canvas, and the work that is to bring the form there.</summary>
public sealed class ModalCanvas(FormCanvases canvases)
{
    Job? attaching;
    bool isGivenUp;

    public Canvas Canvas { get; } = canvases.Cover();

    /// <summary>Brings the form as soon as the templates that it needs are ready, at the earliest in the next frame.</summary>
    public void Await(IEnumerable<Type> needed, Action attach)
    {
        if (!isGivenUp)
            attaching = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            foreach (var type in needed)
                yield return Wait.For(Resources.Prepare(type.Name));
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
