/*
 * Shared base for the hero's buttons beside the hand: it draws the card, greys it out, and moves
 * between rest and chosen. Subclasses supply the canvas group that rules sight and input, and call
 * in with the card code, greyness and pulses. A state set through CurrentVisualState plays a
 * navigation clip, while the two immediate methods write the final pose without one. Greyness and
 * the shown card are remembered, so repeated refreshes cost little.
 */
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

    /// <summary>What rises when it is chosen, and the clips by which it does.</summary>
    public UIRect AnimationRoot = null!;
    public ClipPlayer? NavigationAnimationController;
    public string TapNormalAnimationId = "", TapSelectedAnimationId = "", FromNormalToSelectedAnimationId = "", FromSelectedToNormalAnimationId = "";

    VisualState state;
    int shownCode;
    /// <summary>
    /// Null until the first colouring, so the first ControlGrayscale gets through even when it asks
    /// for false.
    /// </summary>
    bool? isGray;

    public VisualState CurrentVisualState
    {
        get => state;
        set
        {
            // The clip is picked from the old and the new state, so it must start before the field
            // changes. Setting the same state again still plays a tap clip.
            PlayNavigationAnimation(state, value);
            state = value;
        }
    }

    /// <summary>The whole button: whether it is seen, and can be used.</summary>
    protected abstract CanvasGroup Group { get; }

    public bool Interactable
    {
        // True only when both flags are on; the setter writes both and leaves Alpha alone.
        get => Group is { BlocksPointer: true, Interactable: true };
        set => Group.BlocksPointer = Group.Interactable = value;
    }

    public void ControlGrayscale(bool gray)
    {
        if (isGray != gray)
            SetGrayScale(gray);
    }

    public virtual void SetGrayScale(bool gray)
    {
        isGray = gray;
        Button.SetGrayScale(gray);
        Icon.Color = Border.Color = gray ? CardFace.Unlit : Vector4.One;
    }

    public void ControlGlow(bool on) => Glow.Alpha = on ? 1 : 0;

    // The gamepad

    public void Select(UIFormDeployVorrak parent, bool instantly)
    {
        if (!Interactable)
            return;
        // Called without arguments this lets go of all chosen cards, so that a card and this
        // button are not chosen together.
        parent.DeselectCurrent();
        parent.HideEnergyCost();
        CurrentVisualState = VisualState.Selected;
    }

    public void DeselectIfSelected()
    {
        if (state == VisualState.Selected)
            CurrentVisualState = VisualState.Normal;
    }

    public void PlayNavigationAnimation(VisualState from, VisualState to)
    {
        if (NavigationAnimationController is not { Works: true } clips)
            return;
        clips.Stop();
        // Normal to Selected plays the rising clip, Selected to Selected the tap on a chosen
        // button. A target other than Selected counts as normal.
        clips.Play(to == VisualState.Selected ? from == to ? TapSelectedAnimationId : FromNormalToSelectedAnimationId
            : from == to ? TapNormalAnimationId : FromSelectedToNormalAnimationId);
    }

    [Given] public void GoToNormalStateImmediately() => Rest(VisualState.Normal);

    [Given] public void GoToSelectedStateImmediately() => Rest(VisualState.Selected);

    /// <summary>
    /// Alpha must be exactly 1: a half-faded button counts as hidden, and navigation passes it by.
    /// </summary>
    public bool IsVisible() => Works && Group.Alpha == 1;

    public bool IsNavigationLocked() => !IsVisible();

    public bool IsSelected(UIFormDeployVorrak parent) => state == VisualState.Selected;

    protected void ShowCard(int code)
    {
        // An unknown code is not remembered, so the next call looks it up again.
        if (code == shownCode || SharedBattleTables.Cards.GetCardItem(code, 1) is not { } card)
            return;
        shownCode = code;
        var border = GlobalConstants.FormCardInfoConstants.GetBorderIdByRarity(card.Rarity, deploy: true, heroCard: false);
        FormUtility.SetImageFromAtlas(Border, border);
        // The fallback icon is tried only when the card's own fails; if both fail the icon is
        // hidden.
        Icon.Object.Active = FormUtility.SetImageFromAtlas(Icon, $"{code}")
            || FormUtility.SetImageFromAtlas(Icon, DebugTool.CardsItemsFallbackIconId);
    }

    /// <summary>Lets a clip go round, or ends it with its object at the usual size.</summary>
    protected static void Pulse(ClipPlayer pulse, bool on)
    {
        // The ability button asks in each frame; without this check the clip would start over each
        // time.
        if (on == pulse.IsPlaying)
            return;
        pulse.Stop();
        pulse.Object.LocalScale = Vector3.One;
        if (on)
            pulse.Play();
    }

    void Rest(VisualState to)
    {
        NavigationAnimationController?.NoteRestingPlaces();
        NavigationAnimationController?.Stop();
        // Writes the field, not the property, which would start a clip over the pose set below.
        state = to;
        var isSelected = to == VisualState.Selected;
        AnimationRoot.Object.LocalScale = new Vector3(isSelected ? SelectedScale : 1);
        AnimationRoot.AnchoredPosition = isSelected ? SelectedPosition : Vector2.Zero;
        ControlGlow(isSelected);
    }
}
