using Vantorel.Engine;

namespace Vantorel;

/// <summary>What belongs to one modal form: its canvas, and the work that is to bring the form there.</summary>
public sealed class ModalCanvas(FormCanvases canvases)
{
    Job? attaching;
    bool isGivenUp;

    public Canvas Canvas { get; } = canvases.Cover();

    /// <summary>Brings the form as soon as what it needs lies ready, at the earliest in the next frame.</summary>
    /// <param name="needed">Forms and widgets that will be asked for at once.</param>
    public void Await(IEnumerable<Type> needed, Action attach)
    {
        if (!isGivenUp)
            attaching = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return null;
            var begun = Clock.Frame;
            foreach (var type in needed)
                yield return Wait.For(Ready(type.Name));
            // To fill the form takes a frame of its own.
            if (Clock.Frame != begun || !Clock.HasTimeForAwaited)
                yield return null;
            attach();
        }
    }

    static IEnumerator<Wait?> Ready(string code)
    {
        yield return Wait.For(Resources.Prepare(code, isAwaited: true));
        while (!Clock.HasTimeForAwaited)
            yield return null;
        if (ArenaObjectsPool.get.LayReady(code) is not { } copy)
            yield break;
        // A widget with a page of its own asks for that as soon as it is filled.
        var decks = new List<UIDeck>();
        copy.GetAllBelow(decks, inactiveToo: true);
        foreach (var deck in decks)
            yield return Wait.For(Ready(deck.scrollItemWidget.GetType().Name));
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
