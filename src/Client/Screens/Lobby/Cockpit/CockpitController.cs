using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// The bridge of the player's ship, where he lives between battles. It turns from the lobby to a battle and back, holds the view still while
/// something covers it, and lets the Captain and the monitors follow the player's eyes.
/// </summary>
public sealed class CockpitController : Component
{
    /// <summary>Outfits that are more than a model on its place.</summary>
    public enum XMasSkins { christmas_tree = 1, santa_mittens = 2 }

    // From here on he looks to the side.
    const float SidewaysFrom = 0.5f;

    const float PauseBeforeZoom = 0.5f;

    readonly Subscriptions news = new();
    CockpitAvatarController.AvatarState state;
    readonly BridgeHold picture = new();
    bool isFlying, isZooming;
    Routine? fade;

    public CockpitCameraController CockpitCameraCtr = null!;
    public CockpitAvatarController CockpitAvatarCtr = null!;
    public CockpitFrontMonitorController CockpitFrontMonitorCtr = null!;
    public CockpitCardMonitorController CockpitCardMonitorCtr = null!;
    public CockpitUpProjectionBtnController CockpitUpProjectionBtnCtr = null!;
    public CockpitAccessoriesController CockpitAccessoriesCtr = null!;
    public CockpitDragRotation DragRotationScroll = null!;
    public CockpitOutlook Outlook = null!;

    // The crates that hang outside
    public HarvestersManager Harvesters = null!;
    public ArenaBuilderBubbles Bubbles = null!;

    /// <summary>Keeps clicks away from the bridge while the view moves.</summary>
    public SceneObject trigger = null!;

    /// <summary>Lies on the screen, not in the scene.</summary>
    public Canvas ScreenCanvas = null!;

    /// <summary>A form, or the picture behind one, covers the bridge: the view stands still.</summary>
    public static bool LockByForm => BridgeHold.IsAny;

    /// <summary>The player still comes nearer to the desk.</summary>
    public bool IsZooming => isZooming;

    public void OnInstantiate()
    {
        ScreenCanvas.Camera = UICamera.get.Camera;
        CockpitCameraCtr.Init();
        news.Add(CockpitCameraCtr.OnZoomAnimationCompliteCallback, ToLobbyZoomAnimationComplite);
        DragRotationScroll.SetLogicPosition(Vector2.Zero);
        news.Add(DragRotationScroll.OnMoveCallback, OnCameraMove);
        news.Add(DragRotationScroll.OnStartMoveCallback, OnCameraStartMove);
        news.Add(DragRotationScroll.OnStopMoveCallback, OnLobbyCameraStopMove);
        CockpitFrontMonitorCtr.Hide(instantly: true);
        CockpitFrontMonitorCtr.Show(instantly: false);
        CockpitCardMonitorCtr.Hide(instantly: true);
    }

    // Into a battle and home again

    public void ToBattle()
    {
        state = CockpitAvatarController.AvatarState.BATTLE;
        OnLobbyCameraStopMove();
        CockpitAvatarCtr.GoToState(state, instantly: false);
        CockpitCameraCtr.PlayZoomAnimation(CockpitCameraController.ZoomAnimationTypeEnum.TO_BATTLE);
        CockpitFrontMonitorCtr.Hide(instantly: false);
        CockpitCardMonitorCtr.Hide(instantly: false);
        DragRotationScroll.IsDragLock = true;
        // Or a way home that was about to begin would turn him back from the battle.
        fade?.Stop();
        Outlook.Open();
    }

    public void ToLobby()
    {
        if (state == CockpitAvatarController.AvatarState.NORMAL)
            return;
        state = CockpitAvatarController.AvatarState.NORMAL;
        DressCaptain();
        CockpitAvatarCtr.GoToState(state, instantly: true);
        DragRotationScroll.SetLogicPosition(Vector2.Zero);
        CockpitCardMonitorCtr.Hide(instantly: true);
        DragRotationScroll.IsDragLock = isFlying = isZooming = true;
        fade?.Stop();
        CockpitCameraCtr.SetCameraViewOnZoomout();
        Outlook.Close();
        fade = Routines.Start(Fade(), this);
    }

    IEnumerator<Wait?> Fade()
    {
        yield return Wait.Game(PauseBeforeZoom);
        CockpitCameraCtr.PlayZoomAnimation(CockpitCameraController.ZoomAnimationTypeEnum.TO_LOBBY);
        CockpitFrontMonitorCtr.Show(instantly: false);
    }

    /// <summary>The scene's own camera is home.</summary>
    public void ToLobbyFlyAnimationComplite()
    {
        isFlying = false;
        CheckCanUnlockDragRotation();
    }

    public void ToLobbyZoomAnimationComplite()
    {
        isZooming = false;
        CheckCanUnlockDragRotation();
    }

    public void CheckCanUnlockDragRotation()
    {
        if (!isFlying && !isZooming && !LockByForm)
            DragRotationScroll.IsDragLock = false;
    }

    public void ActivateTrigger() => trigger.Active = true;

    public void DeactivateTrigger() => trigger.Active = false;

    // The player looks around

    public void OnCameraStartMove()
    {
        if (VorrakCamera.isInstantinated)
            CockpitCameraCtr.PlaceLobbyToSceneCameraViewAndLinkSceneCameraToLobbyCamera(VorrakCamera.get.TransitionCamera.Object);
        ActivateTrigger();
    }

    public void OnCameraMove(Vector2 position)
    {
        if (state == CockpitAvatarController.AvatarState.BATTLE)
            return;
        CockpitCameraCtr.SetRotation(position);
        var next = MathF.Abs(position.X) < SidewaysFrom ? CockpitAvatarController.AvatarState.NORMAL
            : position.X < 0 ? CockpitAvatarController.AvatarState.LEFT : CockpitAvatarController.AvatarState.RIGHT;
        if (next == state)
            return;
        state = next;
        CockpitAvatarCtr.GoToState(next, instantly: false);
        if (next == CockpitAvatarController.AvatarState.LEFT)
            CockpitCardMonitorCtr.Show(instantly: false);
        else
            CockpitCardMonitorCtr.Hide(instantly: false);
    }

    public void OnLobbyCameraStopMove()
    {
        if (VorrakCamera.isInstantinated)
        {
            CockpitCameraCtr.UnlinkSceneCameraFromLobbyCamera(VorrakCamera.get.TransitionCamera.Object);
            VorrakCamera.get.SetCameraPositionAndRotationToBuilderStarts();
        }
        DeactivateTrigger();
    }

    // Outfits

    /// <param name="template">What it shows; null for one that only goes.</param>
    public void SetSkin(int code, bool enable, string? template, int place)
    {
        if (code == (int)XMasSkins.santa_mittens)
            CockpitAvatarCtr.SetXmasSkinEnable(enable, template);
        else if (enable && template != null)
            CockpitAccessoriesCtr.SetModelOnPlace(code, template, (CockpitAccessoriesController.PLACE_ENUM)place);
        else
            CockpitAccessoriesCtr.ClearModelOnPlace(code, (CockpitAccessoriesController.PLACE_ENUM)place);
    }

    void StandStill(bool stand)
    {
        if (!stand)
        {
            CheckCanUnlockDragRotation();
            return;
        }
        DragRotationScroll.IsDragLock = true;
        // The picture that stands still at the program's end may come in the middle of a flight.
        if (ArenaTouchControl.isInstantinated && ArenaTouchControl.get.Lock && !App.get.isQuit)
            wzLog.Error(nameof(CockpitController), "ATASS -> Command to DragLock  but  TouchControl is locked  !!!! ");
        OnLobbyCameraStopMove();
    }

    // Behind the picture of it that a form stands on, nobody sees the bridge.
    void CoverOrShow(bool isSeen)
    {
        if (isSeen)
            picture.End();
        else
            picture.Begin();
        CockpitCameraCtr.IsDrawn = isSeen;
        ScreenCanvas.Enabled = isSeen;
        // A form that goes because the program ends shows the bridge too, but there are no models any more.
        if (isSeen && ArenaResourcesManager.isInstantinated)
            DressCaptain();
    }

    // He wears what the player has chosen for him in the hangar.
    void DressCaptain()
    {
        var deck = PresetManager.Instance.GetTechsForPresetNew(PresetManager.Instance.GetSelectedOrActivePreset());
        CockpitAvatarCtr.AvatarRenderer.Wear([.. DeckStructure.DeckHeroic.Select(position => deck[position])]);
    }

    // The windows show a picture of the scene; behind it nobody needs the scene itself. On the flight home there is room around that picture.
    protected override void OnLateFrame()
    {
        CockpitCameraCtr.CockpitCamera.Clear = Outlook.HidesScene ? Clearing.Color : Clearing.Depth;
        if (Outlook.HidesScene && CockpitCameraCtr.IsAtHome && VorrakCamera.isInstantinated)
            VorrakCamera.get.TransitionCamera.Enabled = VorrakCamera.get.PerspectiveCamera.Enabled = false;
    }

    protected override void OnCreated()
    {
        news.Add(UIScreenshoter.OnSceneCameraRotated, CoverOrShow);
        news.Add(BridgeHold.Changed, StandStill);
    }

    // The bridge is built before the texts and the player's world are there.
    protected override void OnEnabled()
    {
        DressCaptain();
        var labels = new List<WzText>();
        Object.GetAllBelow(labels, inactiveToo: true);
        foreach (var label in labels)
            if (label.Key != null)
                label.text = label.Key.Text;
    }

    protected override void OnDestroyed()
    {
        news.Dispose();
        picture.Dispose();
    }
}
