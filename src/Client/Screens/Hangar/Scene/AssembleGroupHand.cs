using System.Numerics;
using Vantorel.Engine;
using static Vorrak.Hangar.HangarViewController;

namespace Vorrak.Hangar;

/// <summary>A clockwork arm that takes one of the Captain's hands off and puts it on. It reaches for the shoulder of whoever stands there.</summary>
[Awaits(nameof(OnHandDisassembled_FromAnimation), nameof(OnHandDisassemblyAnimationComplite_FromAnimation), nameof(OnHandAssembled_FromAnimation),
    nameof(OnHandAssemblyAnimationComplite_FromAnimation))]
public sealed class AssembleGroupHand : AssembleGroupBase
{
    const float AtRest = -1;

    bool isMeasured;
    Vector3 armAtStart, armFromRoot, armForTorso, weldingAtStart, weldingFromRoot, weldingForTorso;

    /// <summary>The arm, which moves towards the shoulder.</summary>
    public SceneObject ArmOffsetTr = null!;

    /// <summary>What bolts the hand on; it only follows the shoulder's height.</summary>
    public SceneObject WeldingOffsetTr = null!;

    public string CameraShakeSound = "Hangar_cameraShake";
    public VfxInstfntiateProperties HangarWeldingFX = new();

    /// <summary>Hides how one hand becomes another.</summary>
    public VfxInstfntiateProperties HandChangeFX = new();

    /// <summary>Clips say by these how far both have gone from their place of rest, 0, to the shoulder, 1.</summary>
    public float AssembleArmPositionLerpValue_fromCurve = AtRest, WeldingArmPositionLerpValue_fromCurve = AtRest;

    /// <summary>The hand is on the Captain.</summary>
    public bool HandIsAssembled { get; set; }

    /// <summary>How far the shoulder is from the one for which the arm is laid out.</summary>
    public Vector3 TorsoSholderOffset
    {
        set
        {
            armForTorso = Below(ArmOffsetTr, armFromRoot + value);
            weldingForTorso = weldingAtStart with { Y = Below(WeldingOffsetTr, weldingFromRoot + value).Y };

            Vector3 Below(SceneObject part, Vector3 place) => part.Parent!.ToLocal(Object.ToWorld(place));
        }
    }

    HAND_TYPE_ENUM Hand => GroupType switch
    {
        HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND => HAND_TYPE_ENUM.LEFT,
        HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND => HAND_TYPE_ENUM.RIGHT,
        _ => throw new InvalidOperationException($"{Object.Path} is no hand's arm"),
    };

    public override void OnInstantiate(HangarViewController in_hangarVC, HANGAR_ASSEMBLE_GROUP_TYPE_ENUM in_assembleGroupType)
    {
        base.OnInstantiate(in_hangarVC, in_assembleGroupType);
        HandIsAssembled = true;
        if (isMeasured)
            return;
        isMeasured = true;
        (armAtStart, armFromRoot) = (ArmOffsetTr.LocalPosition, Object.ToLocal(ArmOffsetTr.Position));
        (weldingAtStart, weldingFromRoot) = (WeldingOffsetTr.LocalPosition, Object.ToLocal(WeldingOffsetTr.Position));
    }

    // Called by its clips

    public void OnHandDisassembled_FromAnimation()
    {
        HandIsAssembled = false;
        SendTriggerCallToHangarVC(ScenarioTrigger.HAND_DISASSEMBLED);
        Hangar?.OnHandDisassembled(Hand, PartsLinkTr);
    }

    public void OnHandDisassemblyAnimationComplite_FromAnimation() => SendTriggerCallToHangarVC(ScenarioTrigger.HAND_DISASSEMBLY_ANIMATION_COMPLITE);

    public void OnHandAssembled_FromAnimation()
    {
        HandIsAssembled = true;
        SendTriggerCallToHangarVC(ScenarioTrigger.HAND_ASSEMBLED);
        Hangar?.OnHandAssembled(Hand);
    }

    public void OnHandAssemblyAnimationComplite_FromAnimation() => SendTriggerCallToHangarVC(ScenarioTrigger.HAND_ASSEMBLY_ANIMATION_COMPLITE);

    public void ShakeCamera_FromAnimation(float in_relativeAmplitude)
    {
        Hangar?.ShakeCamera(in_relativeAmplitude);
        if (WzAudioManager.isInstantinated)
            WzAudioManager.get.PlaySoundAtPoint(CameraShakeSound, Object.Position);
    }

    [Given] public void StopShakeCamera_FromAnimation() => Hangar?.StopShakeCamera();

    public void OnMakeWelding_FromAnimator() => HangarWeldingFX.CreateVFX();

    // As it is when the animation begins
    protected override void OnSetTargetStateImpl(HANGAR_PART_EDIT_STATE_ENUM in_state) => HandIsAssembled = in_state switch
    {
        HANGAR_PART_EDIT_STATE_ENUM.PART_SELECT => true,
        HANGAR_PART_EDIT_STATE_ENUM.DEFAULT => false,
        _ => throw new ArgumentOutOfRangeException(nameof(in_state)),
    };

    protected override void OnLateFrame()
    {
        if (!isMeasured)
            return;
        ArmOffsetTr.LocalPosition = Between(armAtStart, armForTorso, AssembleArmPositionLerpValue_fromCurve);
        WeldingOffsetTr.LocalPosition = Between(weldingAtStart, weldingForTorso, WeldingArmPositionLerpValue_fromCurve);

        static Vector3 Between(Vector3 rest, Vector3 shoulder, float part) => part < 0 ? rest : Vector3.Lerp(rest, shoulder, part);
    }
}
