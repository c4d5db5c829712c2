using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells a player who holds no mouse what the buttons of his gamepad or the keys do now. Only wide windows have room for it.</summary>
public sealed class UIFormNavigationHelp : UIForm
{
    const float MIN_ASPECT_FOR_HELP_FORM = 1.3f;
    const double CornerLooksEvery = 0.25;

    static readonly int FadeIn = Animator.Id("FadeIn"), FadeOut = Animator.Id("FadeOut");

    public SceneObject Camera_CardCursor = null!, Navigation = null!, CardSelect = null!, CardDeploy = null!, Captain = null!;

    /// <summary>Holds all hints.</summary>
    public SceneObject ItemsLayout = null!;
    public WzText CameraCardCursorText = null!;
    public Image CameraCardCursorIcon = null!;
    public Sprite LookIcon = null!, AimIcon = null!;
    public Animator NavigationAnimator = null!;
    public string GamePadIconsGroupId = "", KeyboardIconsGroupId = "";

    bool isWanted, isShown, hasCaptain, isBattle;
    bool? hasPad;
    double looksAt;

    public void SetupForBuilder()
    {
        (CameraCardCursorText.text, CameraCardCursorIcon.Sprite) = (GlobalConstants.DialogStrings.HelpCameraText, LookIcon);
        Show(battle: false);
    }

    public void SetupForBattle()
    {
        (CameraCardCursorText.text, CameraCardCursorIcon.Sprite) = (GlobalConstants.DialogStrings.HelpCardCursorText, AimIcon);
        Show(battle: true);
    }

    /// <summary>Lessons and the first evening begin without him.</summary>
    public void ShowCaptain(bool shown)
    {
        hasCaptain = shown;
        Captain.Active = isBattle && shown;
    }

    /// <summary>Lets the hints fade. The form stays for the next scene.</summary>
    public void HideNavigation() => isWanted = false;

    public void SetupIconsGroups(bool gamepadIconsIsVisible, bool keyboardIconsIsVisible)
    {
        DisableAllLogicalGroups();
        if (gamepadIconsIsVisible)
            EnableLogicalGroup(GamePadIconsGroupId);
        if (keyboardIconsIsVisible)
            EnableLogicalGroup(KeyboardIconsGroupId);
    }

    /// <summary>Whoever plays with the mouse needs none of it.</summary>
    protected override void OnFrame()
    {
        ItemsLayout.Active = GamepadFocus.get.Active && UICamera.get.Camera.Aspect >= MIN_ASPECT_FOR_HELP_FORM;
        if (ItemsLayout.Active && hasPad != Input.PadInUse)
            Speak(ofPad: Input.PadInUse);
        GiveWay();
        // Switched off, the hints forget that they were shown.
        isShown &= ItemsLayout.Active;
        if (!ItemsLayout.Active || isShown == isWanted)
            return;
        isShown = isWanted;
        NavigationAnimator.Fire(isShown ? FadeIn : FadeOut);
    }

    void Speak(bool ofPad)
    {
        hasPad = ofPad;
        SetupIconsGroups(ofPad, !ofPad);
        // On the Bridge nothing but a stick looks around.
        Camera_CardCursor.Active = isBattle ? !PlatformHelper.IsRunningOnXBox : ofPad;
    }

    void Show(bool battle)
    {
        CardDeploy.Active = battle && !PlatformHelper.IsRunningOnXBox;
        // In a battle the cross picks cards.
        CardSelect.Active = battle;
        Navigation.Active = !battle;
        (isBattle, hasPad) = (battle, null);
        ShowCaptain(hasCaptain);
        isWanted = true;
    }

    // Some screens have something to press in the lower left corner. Then the hints lie in the right one, if that is free.
    void GiveWay()
    {
        if (!ItemsLayout.Active || Clock.RealNow < looksAt)
            return;
        looksAt = Clock.RealNow + CornerLooksEvery;
        var place = ItemsLayout.Get<UIRect>()!;
        var (margin, toRight) = (place.AnchoredPosition.Y, rectTransform.Size.X - place.Size.X - 2 * place.AnchoredPosition.Y);
        var scale = Window.Width / rectTransform.Size.X;
        var goes = !IsFree(margin) && IsFree(margin + toRight);
        place.AnchoredPosition = new(goes ? margin + toRight : margin, margin);

        bool IsFree(float left)
        {
            var (low, high) = (new Vector2(left, margin) * scale, new Vector2(left + place.Size.X, margin + place.Size.Y) * scale);
            return !UINavigation.All.Any(one =>
                one.OnScreen is var (from, to) && from.X < high.X && to.X > low.X && from.Y < high.Y && to.Y > low.Y && !one.Cull());
        }
    }
}
