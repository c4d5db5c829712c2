using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Makes the small pictures of crews and Captains that lists show. Each is taken once and kept; whoever asks for the same one meanwhile waits
/// with the others. It works in small steps, and not at all while a list moves.
/// </summary>
public sealed class OneShotScreenshotsPool : MonoSingleton<OneShotScreenshotsPool>
{
    const double LoadOrRenderActionInterval = 0.3;

    readonly List<TexturePoolData> finished = [];
    readonly List<TexturePoolData> queue = [];
    double nextStep;

    /// <summary>A list has moved in this frame.</summary>
    public static bool Locked { get; private set; }

    /// <summary>Lists ask for it in each frame in which they move.</summary>
    public static void PutOff() => Locked = true;

    /// <param name="completedCallback">Gets the picture, or null, and whether it had been there already.</param>
    public void RequestScreenshot(GetModelScreenshotInputData data, Action<TexturePoolData?, bool> completedCallback)
    {
        if (!data.IsValid())
        {
            wzLog.Warn(this, "GetModelScreenshot -> !data.IsValid() -> data: " + Json.Write(data));
            completedCallback(null, false);
            return;
        }
        // Its template is found first: pictures are kept under that.
        var wanted = new TexturePoolData(data);
        if (wanted.PrefabName == "" && !TexturePoolData.HeroCardsCodesIsValid(wanted.HeroCardCodes))
        {
            wzLog.Warn(this, "GetModelScreenshot -> string.IsNullOrEmpty(TexturePoolData.PrefabName) -> data: " + Json.Write(data));
            completedCallback(null, false);
            return;
        }
        if (finished.Find(one => one.Serves(wanted)) is { } ready)
        {
            ready.Register(data.SenderObjectPriznak, completedCallback);
            ready.InvokeCompletedCallbacksAndClear(error: false, obtainedExistingItemFromPool: true);
            return;
        }
        var item = queue.Find(one => one.Serves(wanted)) ?? wanted;
        item.Register(data.SenderObjectPriznak, completedCallback);
        if (item != wanted)
            return;
        if (queue.Count == 0)
            nextStep = Clock.RealNow + LoadOrRenderActionInterval;
        queue.Add(wanted);
    }

    /// <summary>Gives up all pictures, finished or not.</summary>
    public void Clear()
    {
        foreach (var item in queue.Concat(finished))
            item.Release();
        queue.Clear();
        finished.Clear();
    }

    /// <summary>In whole numbers: 0 for everything that is higher than wide.</summary>
    public static int GetAspect(int width, int height) => height == 0 ? 0 : width / height;

    /// <summary>The template of whom a card calls; null when there is nobody.</summary>
    public static string? GetHeroCardPrefabName(int cardCode) =>
        cardCode > 0 && SharedBattleTables.Cards.GetCardItem(cardCode, 1) is { } card
            ? SharedBattleTables.Actors.GetActorConfig(card.ActorCode, 1)?.prefab_base
            : null;

    protected override void OnLateFrame()
    {
        if (Locked)
        {
            (nextStep, Locked) = (Clock.RealNow + LoadOrRenderActionInterval, false);
            return;
        }
        // Without a window nobody misses them.
        if (queue.Count == 0 || Clock.RealNow < nextStep || !Gpu.Ready)
            return;
        if (queue.Find(item => item.CurrentState == TexturePoolData.State.Loaded) is { } loaded)
        {
            queue.Remove(loaded);
            finished.Add(loaded);
            loaded.Render();
            loaded.InvokeCompletedCallbacksAndClear(error: false, obtainedExistingItemFromPool: false);
        }
        else if (queue.Find(item => item is { CurrentState: TexturePoolData.State.NeedToBeLoaded, IsLoading: false }) is { } next)
            next.Load(() =>
            {
                queue.Remove(next);
                next.InvokeCompletedCallbacksAndClear(error: true, obtainedExistingItemFromPool: false);
                next.Release();
            });
        else
            return;
        nextStep = Clock.RealNow + LoadOrRenderActionInterval;
    }

    protected override void OnDestroyed()
    {
        Clear();
        base.OnDestroyed();
    }
}
