using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets the things out of a crate fly to their places one after the other. Behind a card that is worth a presentation of its own the others wait.
/// </summary>
sealed class PackReveal(UIFormPackInfo form)
{
    const float ITEMS_FLYING_DELAY = 0.3f, ITEMS_FLY_TIME = 0.4f;
    const string LandSound = "card_back";

    readonly Queue<UIPackItemWidget> targets = [];

    // Their resources fly to the purse when nothing is presented any more.
    readonly List<UIPackItemWidget> waitingRewards = [];

    double flyStart;
    float nextDelay;
    int nextCopy, inAir;
    bool isFlying, isScrolling;
    UIPackItemWidget? scrolledTo;

    public bool IsPaused { get; set; }

    /// <summary>The best that is still inside; null for mere resources.</summary>
    public RarityType? Rarest => targets.Where(one => one.Data is { Code: not 0 }).Max(one => (RarityType?)one.Data!.Rarity);

    /// <summary>Takes over what is to fly. Nobody may see it before.</summary>
    public void Prepare(UIDeckPackContentItemWidget page)
    {
        targets.Clear();
        waitingRewards.Clear();
        (isFlying, isScrolling, inAir, scrolledTo) = (false, false, 0, null);
        // Whoever still flies belongs to what was shown before, and lands nowhere.
        foreach (var copy in form.FlyingWidgets)
            copy.Object.Active = false;
        form.PackContentDeckGroup.Alpha = 0;
        foreach (var item in page.Items)
        {
            item.AlphaGroup.Alpha = 0;
            targets.Enqueue(item);
        }
    }

    public void Begin(float firstDelay)
    {
        (isFlying, nextDelay, flyStart) = (targets.Count > 0, firstDelay, Clock.RealNow);
        if (!isFlying)
            form.EndReveal();
    }

    /// <summary>Called in every frame.</summary>
    public void Advance(float speed)
    {
        if (!isFlying || IsPaused || isScrolling || Clock.RealNow < flyStart + nextDelay / speed)
            return;
        // On a slow machine they would leave faster than they arrive, and one that is sent off again never lands.
        if (inAir == form.FlyingWidgets.Length)
            return;
        var next = targets.Peek();
        // A window may be too small for the place: once is enough.
        if (next != scrolledTo && IsOutOfView(next))
        {
            // Nobody flies to a place that moves.
            if (inAir == 0)
                ScrollTo(scrolledTo = next);
            return;
        }
        Launch(targets.Dequeue(), speed);
        isFlying = targets.Count > 0;
    }

    /// <summary>The presentation is over: what has waited for it goes on.</summary>
    public void Unpause()
    {
        IsPaused = false;
        UIPackItemWidget[] waiting = [.. waitingRewards];
        waitingRewards.Clear();
        foreach (var item in waiting)
            FlyReward(item);
    }

    /// <summary>A resource has been counted.</summary>
    public void FlyReward(UIPackItemWidget item)
    {
        if (item.Data == null)
            return;
        if (!IsPaused)
            form.InvokeUIAction(form.NeedToStartRewardCounterAnimationEvent, item);
        else if (item.Data.ResourceReward != null && !waitingRewards.Contains(item))
            waitingRewards.Add(item);
    }

    void Launch(UIPackItemWidget target, float speed)
    {
        IsPaused = IsNotable(target);
        form.PackContentDeckGroup.Alpha = 1;
        (nextDelay, flyStart) = (ITEMS_FLYING_DELAY, Clock.RealNow);
        WzAudioManager.get.PlaySound2D(AudioConstants.CardStartFlight);
        var copy = form.FlyingWidgets[nextCopy++ % form.FlyingWidgets.Length];
        copy.Object.Active = true;
        copy.Refresh(target.Data, noScale: false);
        copy.ChangeSpeed(speed);
        var isLast = targets.Count == 0;
        inAir++;
        copy.StartMoveAppearanceJob(ITEMS_FLY_TIME, form.ModelRenderer.Object.Position, target.Object.Position, _ => Land(copy, target, isLast));
        // The light tells who comes next, before anybody is seen.
        form.Light.Show(targets.TryPeek(out var next) && next.Data is { Code: not 0 } card ? card.Rarity : null);
    }

    void Land(UIPackItemWidget copy, UIPackItemWidget target, bool isLast)
    {
        inAir--;
        form.RestoreAnimationSpeed();
        copy.AlphaGroup.Alpha = 0;
        target.AlphaGroup.Alpha = 1;
        target.Interactable = true;
        WzAudioManager.get.PlaySound2D(LandSound);
        target.ShowAndStartRefreshProgress();
        target.ShowCanUpdate();
        if (isLast)
            form.EndReveal();
        if (IsNotable(copy))
            form.InvokeUIAction(form.OnCardDiscoveredEvent, copy);
    }

    bool IsOutOfView(UIPackItemWidget item)
    {
        var (view, place) = (form.PackContentDeck.rectTransform, item.rectTransform);
        return view.Object.ToLocal(place.Object.ToWorld(new(place.Corner + place.Size / 2, 0))).Y < view.Corner.Y;
    }

    void ScrollTo(UIPackItemWidget item)
    {
        isScrolling = true;
        form.PackContentDeck.ScrollTo(item.Object.Name, smooth: true, () => isScrolling = false);
    }

    static bool IsNotable(UIPackItemWidget item) => !string.IsNullOrEmpty(item.Data?.CardDiscoveredTextValue);
}
