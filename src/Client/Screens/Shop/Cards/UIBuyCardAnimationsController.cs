using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets bought cards hop off their shelf.</summary>
public sealed class UIBuyCardAnimationsController : Component
{
    /// <summary>Between two cards that are bought together, in seconds.</summary>
    const float Interval = 0.09f;

    /// <summary>How the pile gives way to each card that leaves.</summary>
    public ClipPlayer CardsPackAnimationsController = null!;
    public string FastAnimationCardsPackId = "";

    /// <summary>Those that can fly, in turns: the next one may be bought before the last one has gone.</summary>
    public UIBuyCardWidget[] BuyCardWidgets = [];

    Job? flight;
    int next;

    public bool IsPlaying => JobHelper.is_running(flight) || CardsPackAnimationsController.IsPlaying || BuyCardWidgets.Any(card => card.IsPlaying);

    /// <param name="count">Of more cards than can fly at once, so many as can do.</param>
    public void PlayAnimation(int count, Action completedCallback)
    {
        flight = Job.make(Steps(Math.Min(count, BuyCardWidgets.Length)));

        IEnumerator<Wait?> Steps(int cards)
        {
            for (var i = 1; i <= cards; i++)
            {
                CardsPackAnimationsController.Stop();
                CardsPackAnimationsController.Play(FastAnimationCardsPackId);
                BuyCardWidgets[next].PlayFlyAwayAnimation(i == cards ? completedCallback : null);
                next = (next + 1) % BuyCardWidgets.Length;
                yield return Wait.Real(Interval);
            }
        }
    }

    public void StopAnimations()
    {
        JobHelper.kill_job(flight);
        foreach (var card in BuyCardWidgets)
            card.StopAnimation();
    }

    protected override void OnDestroyed() => StopAnimations();
}
