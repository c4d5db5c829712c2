/*
 * Lends labels from a pool to the things listed in BubblesSettings and takes them back.
 * CreateBubbles requests a label for each living entry, ties it to its thing and fills it; the
 * dictionary remembers which label belongs to which entry. Later refreshes go through that
 * dictionary, also when a label reports that its time has run out. Clear, or disabling the
 * component, returns the labels and allows them to be made again.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Gives the marked things of the lobby their labels, and keeps these up to date.</summary>
public sealed class ArenaBuilderBubbles : Component
{
    readonly Dictionary<BubbleSettings, UIArenaBubble> bubbles = [];
    bool areCreated;

    public List<BubbleSettings> BubblesSettings = [];

    /// <param name="force">Makes them anew when they are there.</param>
    public void CreateBubbles(bool force)
    {
        if (areCreated && !force)
            return;
        // Labels from an earlier round go back first; a forced call would otherwise overwrite
        // their entries and lose them.
        ReturnBubblesToPool();
        areCreated = true;
        foreach (var settings in BubblesSettings)
        {
            if (!settings.Alive())
                continue;
            if (ArenaObjectsPool.get.request_object(settings.BubbleCode, settings.Object.Position, Quaternion.Identity, true) is not { } made)
                continue;
            UIFormManager.Instance.AttachBubble(made);
            BubbleController.SetTarget(made, settings.Object);
            // The label is already attached and has its target here; if it can't be filled it goes
            // back to the pool and is not remembered.
            if (made.Get<UIArenaBubble>() is { } bubble && RefreshBubble(settings, bubble))
            {
                bubble.SetTimeBecameInPastEventHandler(TimeBecameInThePastHandler);
                bubbles[settings] = bubble;
            }
            else
                ArenaObjectsPool.get.return_object_to_pool(made, false);
        }
    }

    public void Clear()
    {
        ReturnBubblesToPool();
        areCreated = false;
    }

    public void RefreshBubbles()
    {
        foreach (var (settings, bubble) in bubbles)
            RefreshBubble(settings, bubble);
    }

    [Given] public bool RefreshBubbleByTargetObject(SceneObject? target) => RefreshBubbleByBubbleSettings(target?.Get<BubbleSettings>());

    /// <summary>
    /// False for null or for settings without a label, which is also how a time-out from a
    /// forgotten label ends.
    /// </summary>
    public bool RefreshBubbleByBubbleSettings(BubbleSettings? settings) =>
        settings != null && bubbles.TryGetValue(settings, out var bubble) && RefreshBubble(settings, bubble);

    /// <summary>False when one of them is missing, or can't follow anything.</summary>
    public static bool RefreshBubble(BubbleSettings? settings, UIArenaBubble? bubble)
    {
        if (settings == null || bubble?.Object.Get<BubbleController>() is not { } controller)
            return false;
        CrateTimes.CountIn(bubble.Hint);
        bubble.HintText = settings.GetHintValue();
        controller.Offset = settings.Offset;
        controller.SetScale(settings.DefaultScale);
        (controller.AutoScaling, controller.MinScale, controller.MaxScale) = (settings.AutoScale, settings.MinScale, settings.MaxScale);
        return true;
    }

    /// <summary>
    /// Leaves areCreated as it is; only Clear resets it, so after this alone an unforced
    /// CreateBubbles does nothing.
    /// </summary>
    public void ReturnBubblesToPool()
    {
        foreach (var bubble in bubbles.Values)
            if (bubble.Alive())
            {
                // Taken off before the return, so that a pooled label no longer calls this
                // component.
                bubble.SetTimeBecameInPastEventHandler(null);
                ArenaObjectsPool.get.return_object_to_pool(bubble.Object, false);
            }
        bubbles.Clear();
    }

    /// <summary>A time in a label has run out: it reads another way from now on.</summary>
    public void TimeBecameInThePastHandler(UIArenaBubble bubble, WzText text) =>
        RefreshBubbleByBubbleSettings(bubbles.FirstOrDefault(pair => pair.Value == bubble).Key);

    protected override void OnDisabled() => Clear();
}
