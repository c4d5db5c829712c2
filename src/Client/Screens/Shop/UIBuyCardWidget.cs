/*
 * Shows a card's picture and border, and plays a clip that carries it off. The flight runs as a
 * job that waits for the clip and then tells the caller; stopping it or destroying the card drops
 * that callback.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A card without its numbers, where cards are bought and presented. It can fly away.</summary>
public sealed class UIBuyCardWidget : Component
{
    public Image Icon = null!, Border = null!;
    public WzText? EnergyCounter;

    /// <summary>Its default clip lets the card fly away.</summary>
    public ClipPlayer? AnimationController;
    public CanvasGroup AlphaGroup = null!;

    Job? flight;
    Action? flown;

    public UIRect rectTransform => field ??= Object.Get<UIRect>()!;

    public bool IsPlaying => JobHelper.is_running(flight);

    public void Refresh(CardItem item)
    {
        SetupIcon(item.Code);
        SetupRarity(item.Rarity, !string.IsNullOrEmpty(item.Slot), forceRefreshAll: false);
        EnergyCounter?.text = StringUtils.TextForm(item.Energy);
    }

    public void SetupCard(int code, bool heroCard, RarityType rarity)
    {
        SetupIcon(code);
        SetupRarity(rarity, heroCard, forceRefreshAll: false);
    }

    /// <summary>
    /// The icon's object is switched off when SetIcon returns false.
    /// </summary>
    public void SetupIcon(int code) => Icon.Object.Active = UICardPicture.SetIcon(Icon, code);

    public void SetupRarity(RarityType rarity, bool heroCard, bool forceRefreshAll) =>
        UICardPicture.SetBorder(Border, rarity, heroCard);

    /// <param name="completedCallback">Not called when the flight is stopped.</param>
    public void PlayFlyAwayAnimation(Action? completedCallback)
    {
        // Without a clip player the callback runs at once, before this method returns, so callers
        // need no case of their own.
        if (AnimationController == null)
        {
            completedCallback?.Invoke();
            return;
        }
        // Has to come before the callback is stored, because stopping clears it.
        StopAnimation();
        flown = completedCallback;
        flight = Job.make(Fly(AnimationController));
    }

    /// <summary>Hides the card until it flies again.</summary>
    public void StopAnimation()
    {
        flown = null;
        JobHelper.kill_job(flight);
        AnimationController?.Stop();
        AlphaGroup.Alpha = 0;
    }

    protected override void OnDestroyed() => StopAnimation();

    IEnumerator<Wait?> Fly(ClipPlayer clips)
    {
        clips.Stop();
        yield return null;
        clips.Play();
        // The wait also ends when the clip player no longer works, so the callback is not held up
        // by a clip that was cut off.
        yield return Wait.While(() => clips is { Works: true, IsPlaying: true });
        var tell = flown;
        // Emptied first, so that a flight started by the callback keeps the one it was given.
        flown = null;
        tell?.Invoke();
    }
}
