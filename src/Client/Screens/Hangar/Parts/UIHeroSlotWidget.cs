using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Marks one of the Captain's parts over the scene. It is pressed like the card in whose place it stands.</summary>
public sealed class UIHeroSlotWidget : UICardInPresetItemWidget
{
    public Image SelectionSprite = null!;

    /// <summary>For a part that is as it should be, for one that has unseen rivals, and for one that can be raised.</summary>
    public Sprite DefaultSprite = null!, NewSprite = null!, UpgradeSprite = null!;

    public UIRect ClickableRegion = null!;

    public override void RefreshUIBase<T>(T[] parameters)
    {
        if (parameters.Length > 0)
            Refresh(parameters[0] as CardItem, forceRefreshAll: false);
    }

    public override void Refresh(CardItem? data, bool forceRefreshAll)
    {
        Data = data;
        SelectionSprite.Sprite = data?.CanUpgrade(0) == true ? UpgradeSprite
            : data?.HeroicItemHasOtherUnseenItemsForThisSlot == true ? NewSprite
            : DefaultSprite;
    }

    public void UpdateLocalPosition(Vector2 newScreenPos, Camera uiCamera)
    {
        if (Object.Parent?.Get<UIRect>() is { } parent && parent.ScreenToLocal(newScreenPos, uiCamera, out var place))
            rectTransform.AnchoredPosition = place;
    }

    /// <summary>The scene was clicked there.</summary>
    public void CheckIsClickedByPosition(Vector2 screenPosition)
    {
        if (Works && UICamera.isInstantinated && ClickableRegion.Contains(screenPosition, UICamera.get.Camera))
            RaiseClick();
    }

    // A mark does not come and go like a card of a list.

    public override void SetActive(bool active, bool compactMode, bool clearData) { }
    public override void GoToInvisibleStateAndLock() => Object.Active = false;
    public override void GoToVisibleStateAndUnlock() => Object.Active = true;
    public override void PlayAnimation(Action<IItemAnimationable>? completedCallback) => completedCallback?.Invoke(this);
    public override void Hide() { }
    public override void Show() { }

    protected override void OnEnabled() { }
}
