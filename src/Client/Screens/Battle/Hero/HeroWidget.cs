using System.Numerics;
using Vantorel.Engine;
using VisualState = Vorrak.UIArenaDeployWidget.VisualState;

namespace Vorrak;

/// <summary>A button of the hero beside the hand. It shows one of his cards, and a gamepad can choose it like a card.</summary>
public abstract class HeroWidget : UIBase, ISelectableInDeploy
{
    const float SelectedScale = 1.08f;

    static readonly Vector2 SelectedPosition = new(0, 8);

    public UISelectableItem Button = null!;
    public Image Icon = null!;
    public Image Border = null!;

    /// <summary>Fills with what is still missing.</summary>
    public Image CooldownImage = null!;

    public CanvasGroup Glow = null!;
    public UIRect AnimationRoot = null!;

    int shownCode;
    bool? isGray;

    public VisualState CurrentVisualState { get; private set; }

    /// <summary>The whole button: whether it is seen, and can be used.</summary>
    protected abstract CanvasGroup Group { get; }

    public bool Interactable
    {
        get => Group is { BlocksPointer: true, Interactable: true };
        set => Group.BlocksPointer = Group.Interactable = value;
    }

    public void ControlGrayscale(bool gray)
    {
        if (isGray == gray)
            return;
        isGray = gray;
        SetGrayScale(gray);
    }

    public virtual void SetGrayScale(bool gray)
    {
        Button.SetGrayScale(gray);
        Icon.Color = Border.Color = gray ? CardFace.Unlit : Vector4.One;
    }

    // The gamepad

    public void Select(UIFormDeployVorrak parent, bool instantly)
    {
        if (!Interactable)
            return;
        parent.DeselectCurrent(false, false, false, null, false, false);
        Show(VisualState.Selected);
    }

    public void DeselectIfSelected()
    {
        if (CurrentVisualState == VisualState.Selected)
            Show(VisualState.Normal);
    }

    public bool IsVisible() => Works && Group.Alpha == 1;

    public bool IsNavigationLocked() => !IsVisible();

    public bool IsSelected(UIFormDeployVorrak parent) => CurrentVisualState == VisualState.Selected;

    protected void ShowCard(int code)
    {
        if (code == shownCode || SharedBattleTables.Cards.GetCardItem(code, 1) is not { } card)
            return;
        shownCode = code;
        var hasBorder = FormUtility.SetImageFromAtlas(Border, GlobalConstants.FormCardInfoConstants.GetBorderIdByRarity(card.Rarity, deploy: true, heroCard: false), false, false);
        var hasIcon = FormUtility.SetImageFromAtlas(Icon, $"{code}", false, false) || FormUtility.SetImageFromAtlas(Icon, GlobalConstants.CardsItemsFallbackIconId, false, false);
        Icon.Object.Active = hasBorder || hasIcon;
    }

    void Show(VisualState state)
    {
        CurrentVisualState = state;
        var isSelected = state == VisualState.Selected;
        AnimationRoot.Object.LocalScale = new Vector3(isSelected ? SelectedScale : 1);
        AnimationRoot.AnchoredPosition = isSelected ? SelectedPosition : Vector2.Zero;
        Glow.Alpha = isSelected ? 1 : 0;
    }
}
