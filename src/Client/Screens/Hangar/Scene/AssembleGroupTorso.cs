using System.Numerics;
using Vantorel.Engine;
using static Vorrak.Hangar.HangarViewController;

namespace Vorrak.Hangar;

/// <summary>
/// The turntable with the Captain. The player turns it by dragging; it coasts, and turns back. Its lift takes him down, and while he is away it
/// carries the light in which others are previewed.
/// </summary>
[Awaits(nameof(OnTorsoHidingAnimationComplite_FromAnimation), nameof(OnTorsoShowingCanStartHandAssemble_FromAnimation),
    nameof(OnTorsoShowingAnimationComplite_FromAnimation))]
public sealed class AssembleGroupTorso : AssembleGroupBase
{
    public enum DRAG_STATE_ENUM { NONE = 0, DRAG = 1, WAIT_TO_BACK = 2, BACK = 3 }
    public enum GHOST_HOLOGRAM_PLATE_STATE { NONE = 0, LIGHT_OFF = 1, LIGHT_ON = 2 }

    // The way that it coasts each second is given for so many frames.
    const float CoastFrames = 60;

    DRAG_STATE_ENUM dragState;
    Quaternion home = Quaternion.Identity, whenDragBegan = Quaternion.Identity;

    // In heights of the screen
    float dragged, lastStep;
    Routine? coast;
    GHOST_HOLOGRAM_PLATE_STATE plateState;
    SceneObject? plate;
    bool plateIsComing;

    public HangarCameraViewController? HangarCameraVC;
    public VfxInstfntiateProperties HangarSmokeFX = new(), GhostHologramPlateFX = new();
    public int PresetChangeAnimationIndex = 3;

    /// <summary>Degrees for a drag over the whole height of the screen.</summary>
    public float DragMoveSpeedInGradus = 360;

    /// <summary>How long it coasts, in seconds.</summary>
    public float WaitBeforeRotateBackTimelenght = 1;

    /// <summary>The share of the drag's last step with which it begins to coast, and from where on it does so at all.</summary>
    public float InertiaSlowndownMul = 0.25f, InertiaTresholdToStartMoveBack = 0.001f;

    /// <summary>Seconds for half a turn back.</summary>
    public float RotateBackTimelenght = 3;

    /// <summary>The plate's animations are numbered by what they begin with.</summary>
    public int LightOnGhostHologramPlateAnimationIndex, LightOffGhostHologramPlateAnimationIndex = 1;

    protected override int GetPresetChangeAnimationIndex => PresetChangeAnimationIndex;

    public override void OnRelease()
    {
        ResetDrag();
        base.OnRelease();
        ClearPlate();
    }

    // Dragging

    public void OnBeginDrag()
    {
        // A turn that is still under way leads home, and half-way is nowhere.
        if (dragState == DRAG_STATE_ENUM.NONE)
            home = Rotation?.Target ?? RotateTr.LocalRotation;
        (whenDragBegan, dragged, lastStep) = (RotateTr.LocalRotation, 0, 0);
        dragState = DRAG_STATE_ENUM.DRAG;
        coast?.Stop();
    }

    public void OnDrag(Vector2 in_dragScreenDelta)
    {
        lastStep = in_dragScreenDelta.X / Window.Height;
        dragged += lastStep;
        ApplayRotationToPlatformByActualRotationValue();
    }

    public void OnEndDrag()
    {
        dragState = DRAG_STATE_ENUM.WAIT_TO_BACK;
        coast?.Stop();
        coast = Routines.Start(CoastAndTurnBack(), this);
    }

    public void ResetDrag()
    {
        coast?.Stop();
        dragState = DRAG_STATE_ENUM.NONE;
        home = whenDragBegan = Quaternion.Identity;
        dragged = lastStep = 0;
    }

    public void ApplayRotationToPlatformByActualRotationValue() =>
        SetRotation(whenDragBegan * Turn.About(Vector3.UnitY, -dragged * DragMoveSpeedInGradus));

    protected override void OnCompliteRotation()
    {
        base.OnCompliteRotation();
        ResetDrag();
    }

    IEnumerator<Wait?> CoastAndTurnBack()
    {
        var inertia = lastStep * InertiaSlowndownMul;
        if (MathF.Abs(inertia) > InertiaTresholdToStartMoveBack)
            for (var part = 0f; part < 1;)
            {
                part += Clock.Delta / WaitBeforeRotateBackTimelenght;
                dragged += float.Lerp(inertia, 0, MathF.Min(part, 1)) * Clock.Delta * CoastFrames;
                ApplayRotationToPlatformByActualRotationValue();
                yield return null;
            }
        dragState = DRAG_STATE_ENUM.BACK;
        var turned = 1 - Vector3.Dot(Vector3.Transform(Vector3.UnitZ, RotateTr.LocalRotation), Vector3.Transform(Vector3.UnitZ, home));
        SetRotation(home, RotateBackTimelenght * MathF.Max(turned / 2, 0.25f));
        Hangar?.OnStartBackRotationAfterDrag();
    }

    // Called by its clips

    public void OnTorsoHidingAnimationComplite_FromAnimation() => SendTriggerCallToHangarVC(ScenarioTrigger.TORSO_HIDING_ANIMATION_COMPLITE);

    public void OnTorsoShowingCanStartHandAssemble_FromAnimation() => SendTriggerCallToHangarVC(ScenarioTrigger.TORSO_SHOWING_CAN_START_HAND_ASSEMBLE);

    public void OnTorsoShowingAnimationComplite_FromAnimation() => SendTriggerCallToHangarVC(ScenarioTrigger.TORSO_SHOWING_ANIMATION_COMPLITE);

    public void ShakeCamera_FromAnimation(float in_relativeAmplitude) => HangarCameraVC?.Shake(in_relativeAmplitude);

    [Given] public void StopShakeCamera_FromAnimation() => HangarCameraVC?.StopShake();

    public void OnMakeSmokeFX_FromAnimator() => HangarSmokeFX.CreateVFX();

    /// <param name="in_state">A number of <see cref="GHOST_HOLOGRAM_PLATE_STATE"/>.</param>
    public void SetGhostHolorgamState_FromAnimation(float in_state) => SetPlate((GHOST_HOLOGRAM_PLATE_STATE)(int)in_state);

    void SetPlate(GHOST_HOLOGRAM_PLATE_STATE state)
    {
        plateState = state;
        if (state == GHOST_HOLOGRAM_PLATE_STATE.NONE)
        {
            if (plate != null)
                ClearPlate();
        }
        else if (plate != null)
            PlayPlate(instantly: false);
        else if (!plateIsComing)
        {
            plateIsComing = true;
            GhostHologramPlateFX.CreateVFX(made =>
            {
                (plateIsComing, plate) = (false, made);
                if (plateState == GHOST_HOLOGRAM_PLATE_STATE.NONE)
                    ClearPlate();
                else
                    PlayPlate(instantly: true);
            });
        }
    }

    void PlayPlate(bool instantly) => plate?.Get<AnimatorViewController>()?.SetSpecialState(plateState switch
    {
        GHOST_HOLOGRAM_PLATE_STATE.LIGHT_ON => LightOffGhostHologramPlateAnimationIndex,
        GHOST_HOLOGRAM_PLATE_STATE.LIGHT_OFF => LightOnGhostHologramPlateAnimationIndex,
        _ => throw new InvalidOperationException($"There is no light for {plateState}"),
    }, instantly);

    void ClearPlate()
    {
        ArenaObjectsPool.get.return_object_to_pool(plate);
        (plate, plateIsComing, plateState) = (null, false, GHOST_HOLOGRAM_PLATE_STATE.NONE);
    }
}
