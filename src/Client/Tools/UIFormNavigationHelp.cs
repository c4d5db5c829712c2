using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells a player with a gamepad what its buttons do now. Only wide windows have room for it.</summary>
public sealed class UIFormNavigationHelp : UIForm
{
    const float MIN_ASPECT_FOR_HELP_FORM = 1.3f;

    static readonly int FadeIn = Animator.Id("FadeIn"), FadeOut = Animator.Id("FadeOut");

    public SceneObject Camera_CardCursor = null!, Navigation = null!, CardSelect = null!, CardDeploy = null!;

    /// <summary>Holds all hints.</summary>
    public SceneObject ItemsLayout = null!;
    public WzText CameraCardCursorText = null!;
    public Image CameraCardCursorIcon = null!;
    public Sprite LookIcon = null!, AimIcon = null!;
    public Animator NavigationAnimator = null!;
    public string GamePadIconsGroupId = "", KeyboardIconsGroupId = "";

    bool isWanted, isShown;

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

    /// <summary>Without a gamepad in use there is nothing to tell.</summary>
    protected override void OnFrame()
    {
        ItemsLayout.Active = Input.PadInUse && UICamera.get.Camera.Aspect >= MIN_ASPECT_FOR_HELP_FORM;
        // Switched off, the hints forget that they were shown.
        isShown &= ItemsLayout.Active;
        if (!ItemsLayout.Active || isShown == isWanted)
            return;
        isShown = isWanted;
        NavigationAnimator.Fire(isShown ? FadeIn : FadeOut);
    }

    void Show(bool battle)
    {
        Camera_CardCursor.Active = !battle || !PlatformHelper.IsRunningOnXBox;
        CardDeploy.Active = battle && !PlatformHelper.IsRunningOnXBox;
        // In a battle the cross picks cards.
        CardSelect.Active = battle;
        Navigation.Active = !battle;
        isWanted = true;
    }
}
