using Vantorel.Engine;

namespace Vantorel;

/// <summary>Fills what a screen shows, in as many frames as that takes. Nobody sees it half done: what was empty before appears when it is whole.</summary>
static class Filling
{
    const float Appearing = 0.12f;

    /// <param name="steps">Pauses wherever the frame may end.</param>
    /// <param name="unseen">What is new, and hidden meanwhile; null for what is only brought up to date.</param>
    public static IEnumerator<Wait?> Run(IEnumerable<Wait?> steps, SceneObject? unseen)
    {
        CanvasGroup? veil = null;
        try
        {
            using var rest = steps.GetEnumerator();
            do
                while (!Clock.HasTimeForAwaited)
                {
                    if (unseen != null)
                        (veil ??= unseen.Get<CanvasGroup>() ?? unseen.Add<CanvasGroup>()).Alpha = 0;
                    yield return null;
                }
            while (rest.MoveNext());
        }
        finally
        {
            if (veil.Alive())
                veil.Fade(1, Appearing);
        }
    }
}
