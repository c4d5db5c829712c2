using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Fills what a screen shows, in as many frames as that takes. Nobody sees or presses it half done: what was empty before appears when it is whole, however
/// often it is begun anew until then.
/// </summary>
sealed class Filling
{
    const float Appearing = 0.12f;

    CanvasGroup? veil;
    Job? appearing;
    bool isWhole;

    /// <param name="holder">Has everything that comes below it.</param>
    /// <param name="steps">Pauses wherever the frame may end.</param>
    /// <param name="isEmpty">Nothing of it has been seen yet. Otherwise it is only brought up to date.</param>
    public IEnumerator<Wait?> Run(SceneObject holder, IEnumerable<Wait?> steps, bool isEmpty)
    {
        isWhole &= !isEmpty;
        try
        {
            using var rest = steps.GetEnumerator();
            do
                while (!Clock.HasTimeForAwaited)
                {
                    if (!isWhole)
                        Hide(holder);
                    yield return null;
                }
            while (rest.MoveNext());
            isWhole = true;
        }
        finally
        {
            Appear();
        }
    }

    void Hide(SceneObject holder)
    {
        JobHelper.kill_job(appearing);
        veil ??= holder.Get<CanvasGroup>() ?? holder.Add<CanvasGroup>();
        (veil.Alpha, veil.BlocksPointer) = (0, false);
    }

    void Appear()
    {
        if (!veil.Alive() || veil.BlocksPointer)
            return;
        veil.BlocksPointer = true;
        appearing = veil.Fade(1, Appearing);
    }
}
