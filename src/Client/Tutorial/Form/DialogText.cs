using Vantorel.Engine;

namespace Vorrak;

/// <summary>The words of a dialog: new ones slide in while the old ones slide out.</summary>
sealed class DialogText(UIDialogsWidget widget)
{
    Job? swap;

    /// <param name="slides">Off when the sheet itself only comes now: it would be empty for a moment.</param>
    /// <param name="arrived">Called once the words have come to rest.</param>
    public void Show(string words, bool slides, bool oldOneLeaves, Action? arrived)
    {
        JobHelper.kill_job(swap);
        var (comes, leaves) = (widget.MessageIn, widget.MessageOut);
        leaves.text = slides && oldOneLeaves ? comes.UnformattedText : "";
        comes.text = words;
        Place(slides ? 0 : Length);
        swap = Job.make(Steps(slides, arrived));
    }

    public void Stop() => JobHelper.kill_job(swap);

    IEnumerator<Wait?> Steps(bool slides, Action? arrived)
    {
        while (!widget.Works)
            yield return null;
        for (var time = 0f; time < Length; time += Clock.UnscaledDelta)
        {
            Place(slides ? time : Length);
            yield return null;
        }
        Place(Length);
        arrived?.Invoke();
    }

    float Length => widget.PositionCurve.End;

    void Place(float time)
    {
        Place(widget.MessageIn, widget.PositionCurve.At(time), widget.AlphaCurve.At(time));
        Place(widget.MessageOut, -widget.PositionCurve.At(Length - time), 1 - widget.AlphaCurve.At(time));
    }

    static void Place(WzText text, float height, float opacity)
    {
        text.rectTransform.AnchoredPosition = text.rectTransform.AnchoredPosition with { Y = height };
        text.color = text.color with { W = opacity };
    }
}
