using System.Numerics;
using Vantorel.Engine;
using static Vorrak.Hangar.HangarViewController;

namespace Vorrak.Hangar;

/// <summary>What moves in the hangar: it plays the animation that brings a state about, turns about the Captain, and reports how far it is.</summary>
public abstract class AssembleGroupBase : Component
{
    HANGAR_PART_EDIT_STATE_ENUM target;

    /// <summary>By these numbers its animator is asked to take a part off, and to put it on.</summary>
    public int DisassembleAniamationIndex = 1, AssembleAniamationIndex = 2;

    public AnimatorViewController? AnimatorVC;

    /// <summary>Where the part hangs.</summary>
    public SceneObject PartsLinkTr = null!;

    public SceneObject RotateTr = null!;
    public string RotateSound = "";

    protected HangarViewController? Hangar { get; private set; }
    protected HANGAR_ASSEMBLE_GROUP_TYPE_ENUM GroupType { get; private set; }
    protected RotateTransformToTargetRotationRoutine? Rotation { get; private set; }

    /// <summary>The special animation that changes the whole Captain; -1 for whoever has no part in that.</summary>
    protected virtual int GetPresetChangeAnimationIndex => -1;

    public virtual void OnInstantiate(HangarViewController in_hangarVC, HANGAR_ASSEMBLE_GROUP_TYPE_ENUM in_assembleGroupType) =>
        (Hangar, GroupType) = (in_hangarVC, in_assembleGroupType);

    public virtual void OnRelease()
    {
        StopRotationRoutine();
        (Hangar, target) = (null, HANGAR_PART_EDIT_STATE_ENUM.DEFAULT);
    }

    public void SetTargetState(HANGAR_PART_EDIT_STATE_ENUM in_targetPartEditState)
    {
        if (in_targetPartEditState == target)
            return;
        target = in_targetPartEditState;
        switch (target)
        {
            case HANGAR_PART_EDIT_STATE_ENUM.DEFAULT: Play(AssembleAniamationIndex); break;
            case HANGAR_PART_EDIT_STATE_ENUM.PART_SELECT: Play(DisassembleAniamationIndex); break;
            case HANGAR_PART_EDIT_STATE_ENUM.PRESET_CHANGE: Play(GetPresetChangeAnimationIndex); break;
            default: wzLog.Warn(this, "Попытка установить стейт перехода"); break;
        }
        OnSetTargetStateImpl(target);

        void Play(int index) => AnimatorVC?.SetSpecialState(index, in_instantly: false);
    }

    /// <param name="in_rotationTime">In seconds; at once without it.</param>
    public void SetRotation(Quaternion in_rotation, float? in_rotationTime = null)
    {
        StopRotationRoutine();
        if (in_rotationTime is { } time)
        {
            Rotation = new(this, in_rotation, time);
            if (RotateSound != "" && WzAudioManager.isInstantinated)
                WzAudioManager.get.PlaySound(RotateSound, Object);
            return;
        }
        RotateTr.LocalRotation = in_rotation;
        OnNeedUpdateHeroSelectPointsForUI(in_force: true);
    }

    public void StopRotationRoutine()
    {
        Rotation?.Stop();
        Rotation = null;
    }

    /// <summary>Its animation has come to a point that others wait for.</summary>
    public void SendTriggerCallToHangarVC(ScenarioTrigger in_trigger)
    {
        // So that the same can be asked for again
        if (in_trigger is ScenarioTrigger.HAND_ASSEMBLY_ANIMATION_COMPLITE or ScenarioTrigger.TORSO_SHOWING_ANIMATION_COMPLITE)
            target = HANGAR_PART_EDIT_STATE_ENUM.DEFAULT;
        Hangar?.TriggerCallFromAssembleGroupAnimation(in_trigger);
    }

    /// <summary>The marks of the parts turn with the Captain, not with the arms.</summary>
    public void OnNeedUpdateHeroSelectPointsForUI(bool in_force)
    {
        if (GroupType == HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO)
            Hangar?.SetNeedUpdateHeroSelectPointsForUI(in_force);
    }

    protected virtual void OnSetTargetStateImpl(HANGAR_PART_EDIT_STATE_ENUM in_state) { }

    protected virtual void OnCompliteRotation()
    {
        OnNeedUpdateHeroSelectPointsForUI(in_force: true);
        StopRotationRoutine();
    }

    /// <summary>One turn that takes its time.</summary>
    protected sealed class RotateTransformToTargetRotationRoutine
    {
        readonly Routine routine;

        public RotateTransformToTargetRotationRoutine(AssembleGroupBase group, Quaternion target, float time)
        {
            Target = target;
            routine = Routines.Start(Turn(group, time), group);
        }

        public Quaternion Target { get; }

        public void Stop() => routine.Stop();

        IEnumerator<Wait?> Turn(AssembleGroupBase group, float time)
        {
            var start = group.RotateTr.LocalRotation;
            for (var part = 0f; part < 1; part += Clock.Delta / time)
            {
                group.RotateTr.LocalRotation = Quaternion.Slerp(start, Target, 1 - MathF.Pow(1 - part, 3));
                group.OnNeedUpdateHeroSelectPointsForUI(in_force: false);
                yield return null;
            }
            group.RotateTr.LocalRotation = Target;
            group.OnCompliteRotation();
        }
    }
}
