using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A beam that stands as long as somebody attacks with it, and grows with its heat.</summary>
public sealed class PrismaticRay : Component
{
    /// <summary>The special states of the beam's animator.</summary>
    public enum ATTACK_STATE_ENUM { OFF, ON, OVERHEAT }

    const string RaySoundName = "PrismaticRay_buzz";

    ATTACK_STATE_ENUM attackState;
    bool isVisible, needsToApply;
    WzAudioSource? sound;
    float startVolume;

    /// <summary>Looks at the target. The next is as long as the way there, and the last stands at its end.</summary>
    public SceneObject RayRootGroup = null!, RayScaleGroup = null!, RayImpactGroup = null!;

    /// <summary>What the beam is made of, all as long as it is by itself, in metres.</summary>
    public Line[] Lines = [];
    public float DefaultRayLenght = 1;

    /// <summary>Of the beam, and of what glows where it begins.</summary>
    public AnimatorViewController RayController = null!, CoreController = null!;
    public PrismaticRaySoundParamTranslate ParamTranslator = null!;

    public void SetAttackState(ATTACK_STATE_ENUM state)
    {
        needsToApply |= attackState != state;
        attackState = state;
    }

    public void SetVisibility(bool visible)
    {
        needsToApply |= isVisible != visible;
        isVisible = visible;
    }

    /// <summary>Shows what has changed.</summary>
    public void ApplayVisibleState(bool in_instantly)
    {
        if (!needsToApply)
            return;
        needsToApply = false;
        RayController.SetSpecialState((int)(isVisible ? attackState : ATTACK_STATE_ENUM.OFF), in_instantly);
        // The core glows as long as anything is there, also between attacks.
        CoreController.SetSpecialState(isVisible ? Math.Max((int)attackState, (int)ATTACK_STATE_ENUM.ON) : (int)ATTACK_STATE_ENUM.OFF, in_instantly);
        if (isVisible && attackState != ATTACK_STATE_ENUM.OFF)
            TryGetRaySound();
    }

    /// <summary>Everything is off, whatever it was before.</summary>
    public void OnPrepareForUse() => (attackState, isVisible, needsToApply) = (ATTACK_STATE_ENUM.OFF, false, false);

    public void RotateToWorldPosPoint(Vector3 in_targetPos)
    {
        var way = in_targetPos - RayRootGroup.Position;
        var length = way.Length();
        RayScaleGroup.LocalScale = new(1, 1, length / DefaultRayLenght);
        RayImpactGroup.LocalPosition = new(0, 0, length);
        RayRootGroup.Rotation = Turn.Look(way);
    }

    protected override void OnCreated()
    {
        foreach (var line in Lines)
            line.SetPoints([Vector3.Zero, new(0, 0, DefaultRayLenght)]);
    }

    protected override void OnFrame() => UpdateSound();

    protected override void OnDisabled()
    {
        sound?.audioSource.Pitch = 1;
        sound?.Release();
        sound = null;
    }

    // It hums from the first attack on, and is silent in between.
    void TryGetRaySound()
    {
        if (sound != null || !WzAudioManager.isInstantinated)
            return;
        sound = WzAudioManager.get.PlaySoundAtPointManually(RaySoundName, RayRootGroup.Position);
        if (sound == null)
            return;
        startVolume = sound.audioSource.Volume;
        (sound.audioSource.Loop, sound.audioSource.Volume) = (true, 0);
        UpdateSound();
    }

    void UpdateSound()
    {
        if (sound != null)
            (sound.audioSource.Volume, sound.audioSource.Pitch) = (startVolume * ParamTranslator.RaySoundVolume, ParamTranslator.RaySoundPitch);
    }
}
