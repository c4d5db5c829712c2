using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What lies over every screen for the whole run: short messages, the waiting spinner, the lock, the curtain, the popup bubble.</summary>
public sealed class UIFormMessages : UIForm
{
    public ConnectionSign Connection = null!;
    public SceneObject Spinner = null!;

    /// <summary>Swallows all input while the program waits.</summary>
    public SceneObject InterfaceLocker = null!;

    public UIDownloadBundleSpinner BundleSpinner = null!;
    public UIUniversalPopupWidget popupWidget = null!;

    /// <summary>The curtain over the whole screen.</summary>
    public CanvasGroup canvasGroup = null!;

    /// <summary>Answers whether the field behind the messages is being fought over. The form's tool knows.</summary>
    internal Func<bool> IsInBattle = null!;

    /// <summary>Between a message and the bubble that it has given way to.</summary>
    const float Gap = 8;

    readonly List<UIMessage> messages = [];
    readonly List<Routine> delayed = [];
    UIMessage? placed;
    Job? fading;
    bool isWaiting, othersWait;

    // Short messages

    public void AddMessage(string text, MessageDetailsType type) => AddMessage(text, type.ToString());

    public void AddMessage(string text, string style_name) => AddMessage<UITextMessage>(message =>
    {
        message.message = text;
        message.message_style = style_name;
    });

    /// <summary>Shows a message; those before it leave. What is being said already is not said again.</summary>
    public void AddMessage<T>(Action<T> setup) where T : UIMessage
    {
        if (Make(setup) is not { } message)
            return;
        if (messages is [var oldest, ..] && oldest.SaysTheSameAs(message))
        {
            End(message);
            return;
        }
        foreach (var earlier in messages.ToArray())
            earlier.HideImmediate();
        messages.Add(message);
        KeepOffPopup(message.Object.Get<UIRect>()!);
        message.Show(null, () =>
        {
            messages.Remove(message);
            End(message);
        });
    }

    /// <summary>Shows it after some seconds, unless the messages are cleared before.</summary>
    public void AddMessage<T>(Action<T> setup, float delay) where T : UIMessage
    {
        delayed.RemoveAll(routine => !routine.Running);
        delayed.Add(Routines.Start(Steps(), this));

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Real(delay);
            AddMessage(setup);
        }
    }

    /// <summary>Shows it in the middle, at the height of a point of the screen. There is one such message at a time, beside the others.</summary>
    public void AddMessage<T>(Action<T> setup, Vector2 screen_position) where T : UIMessage
    {
        if (placed != null)
            End(placed);
        if (Make(setup) is not { } message)
            return;
        placed = message;
        if (rectTransform.ScreenToLocal(screen_position, null, out var point))
            message.Object.LocalPosition = new Vector3(0, point.Y, 0);
        message.Show(null, () =>
        {
            placed = null;
            End(message);
        });
    }

    /// <summary>Drops all messages, those that are still to come too. One at a place of its own stays.</summary>
    public void ClearAllMessages()
    {
        foreach (var message in messages)
            End(message);
        messages.Clear();
        foreach (var routine in delayed)
            routine.Stop();
    }

    // Waiting

    public void LockInterface()
    {
        InterfaceLocker.Active = true;
        BringToFront();
    }

    public void UnlockInterface() => InterfaceLocker.Active = false;

    /// <summary>A screen waits for something.</summary>
    public void SetSpinner(bool active)
    {
        isWaiting = active;
        ShowSpinner();
    }

    /// <summary>A screen in front has a wheel of its own.</summary>
    public void LetOthersWait(bool others)
    {
        othersWait = others;
        ShowSpinner();
    }

    public void SetActiveConnectionLostIcon(bool active)
    {
        Connection.Show(active);
        if (active)
            BundleSpinner.Hide();
    }

    public void ShowDownloadSpinner()
    {
        if (!Connection.IsLost)
            BundleSpinner.Show();
    }

    public void HideDownloadSpinner() => BundleSpinner.Hide();

    public void UpdateDownloadsCounter(int currentDownloads, int totalDownloads) => BundleSpinner.UpdateCounter(currentDownloads, totalDownloads);

    // The curtain

    /// <summary>Lets the screen be seen again.</summary>
    public void FadeIn(float duration) => Fade(0, duration);

    /// <summary>Covers the screen.</summary>
    public void FadeOut(float duration) => Fade(1, duration);

    // The popup bubble

    public void ShowPopup(UIUniversalPopupWidget.ArrowPosition arrowPosition, UIRect startPosition, float pivot,
        Action<UIUniversalPopupWidget>? popupHiddenCallback)
    {
        // Over a message that is there already
        popupWidget.Object.SiblingIndex = int.MaxValue;
        popupWidget.Show(arrowPosition, startPosition, pivot, popupHiddenCallback);
        BringToFront();
    }

    public bool UniversalPopupShowed() => popupWidget.Object.Active;

    protected override void OnCreated()
    {
        base.OnCreated();
        Connection.Changed.Subscribe(ShowSpinner);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        ClearAllMessages();
    }

    protected override void OnDestroyed() => JobHelper.kill_job(fading);

    T? Make<T>(Action<T> setup) where T : UIMessage
    {
        if (ArenaObjectsPool.get.request_object(typeof(T).Name) is not { } made)
            return null;
        if (made.Get<T>() is not { } message)
        {
            ArenaObjectsPool.get.return_object_to_pool(made, force_delete: true);
            return null;
        }
        made.SetParent(Object, keepWorld: false);
        message.IsInBattle = IsInBattle();
        // Whoever gives it nothing but words leaves its look and its place to it.
        message.Reset();
        setup(message);
        return message;
    }

    // What stands in an open bubble can be read and pressed: a message that would lie on it comes below, or above where there is no room.
    void KeepOffPopup(UIRect message)
    {
        if (!UniversalPopupShowed())
            return;
        Layout.RebuildNow(message);
        var (from, bubble) = (PlaceOf(message), PlaceOf(popupWidget.root));
        if (from.Low.X > bubble.High.X || from.High.X < bubble.Low.X || from.Low.Y > bubble.High.Y || from.High.Y < bubble.Low.Y)
            return;
        var down = bubble.Low.Y - Gap - from.High.Y;
        message.AnchoredPosition += new Vector2(0, from.Low.Y + down > rectTransform.Corner.Y ? down : bubble.High.Y + Gap - from.Low.Y);

        (Vector2 Low, Vector2 High) PlaceOf(UIRect rect)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            rect.Corners(corners);
            var (one, other) = (Object.ToLocal(corners[0]).AsVector2(), Object.ToLocal(corners[2]).AsVector2());
            return (Vector2.Min(one, other), Vector2.Max(one, other));
        }
    }

    static void End(UIMessage message) => ArenaObjectsPool.get.return_object_to_pool(message.Object, force_delete: true);

    // One spinner serves two reasons. The sign of a lost connection takes its place.
    void ShowSpinner() => Spinner.Active = !othersWait && (Connection.IsLost ? Connection.IsWaiting && !Connection.HasWheelBelow : isWaiting);

    void Fade(float alpha, float duration)
    {
        JobHelper.kill_job(fading);
        fading = canvasGroup.Fade(alpha, duration);
    }

    void BringToFront() => Object.SiblingIndex = int.MaxValue;
}
