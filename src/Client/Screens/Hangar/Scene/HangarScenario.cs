/*
 * Each scenario runs on a small state machine: entering a state sets an assembly group moving, and
 * the group's report through Hear() leads to the next one. Changing a part takes two machines, one
 * for the way off and one for the way back. Between them there is none, while the running scenario
 * stays set: that is the time in which the player chooses, and Complete() ends it. Changing the
 * whole Captain is a single machine that runs through without waiting for a choice.
 */
using Stateless;
using static Vorrak.Hangar.HANGAR_ANIMATION_SCENARIO_ENUM;
using static Vorrak.Hangar.HANGAR_PART_EDIT_STATE_ENUM;
using static Vorrak.Hangar.HangarViewController;

namespace Vorrak.Hangar;

/// <summary>
/// What is being done to the Captain, step by step. A part comes off, the player chooses, and it or another one is put on; or another Captain
/// comes up in his place. The groups' animations report when a step is done.
/// </summary>
sealed class HangarScenario(HangarViewController hangar, HangarHero hero, HangarGhosts ghosts)
{
    /// <summary>
    /// Null while nothing is done to the Captain, and also while the player chooses. The field
    /// below tells the two apart.
    /// </summary>
    StateMachine<ScenarioState, ScenarioTrigger>? machine;
    HANGAR_ANIMATION_SCENARIO_ENUM running;

    // The player has decided while the part was still coming off.
    bool isDecided;

    /// <summary>Another Captain is on his way.</summary>
    public bool ChangesCaptain => running == CHANGE_PRESET;

    /// <summary>Whose part is being changed.</summary>
    public HANGAR_ASSEMBLE_GROUP_TYPE_ENUM Group => running switch
    {
        CHANGE_HAND_L => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND,
        CHANGE_HAND_R => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND,
        _ => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO,
    };

    /// <summary>Takes steps that change nothing, on any thread: the first ones need more code than a frame can translate.</summary>
    public static void Rehearse()
    {
        // The machine is a local one and its actions are empty, so neither the hangar nor a
        // running scenario is touched.
        var steps = From(ScenarioState.ON_DEFAULT);
        steps.Configure(ScenarioState.ON_DEFAULT).PermitIf(ScenarioTrigger.START_DISASSEMBLY, ScenarioState.ON_EDIT, static () => true);
        steps.Configure(ScenarioState.ON_EDIT).OnEntry(static () => { }).Permit(ScenarioTrigger.START_ASSEMBLY, ScenarioState.ON_DEFAULT);
        if (steps.CanFire(ScenarioTrigger.START_DISASSEMBLY))
            steps.Fire(ScenarioTrigger.START_DISASSEMBLY);
    }

    public void Start(HANGAR_ANIMATION_SCENARIO_ENUM type)
    {
        // The warning doesn't stop anything by itself. The same scenario again is ignored, while a
        // different one takes the place of the old.
        if (running != EMPTY)
            wzLog.Warn(hangar, $"Пытаемся запустить новый сценарий, когда предыдущий {running} ещё не завершён");
        if (type == running)
            return;
        (isDecided, running) = (false, type);
        // The machine is stored before it is fired, so that a report coming back during the first
        // step finds it in Hear().
        machine = type switch
        {
            CHANGE_TORSO => TakeOffTorso(),
            CHANGE_HAND_L or CHANGE_HAND_R => TakeOffHand(),
            CHANGE_PRESET => ChangePreset(),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
        machine.Fire(ScenarioTrigger.START_DISASSEMBLY);
    }

    public void Complete()
    {
        switch (running)
        {
            case EMPTY:
                wzLog.Warn(hangar, $"Попытка завершить сценарий, но сценарий не установлен: {running}");
                break;
            case CHANGE_PRESET:
                wzLog.Warn(hangar,
                    $"Попытка завершить сценарий смены пресета, но ему не требуется завершение. Он играет от начала до конца: {running}");
                break;
            default:
                ghosts.StartGhostFadeRoutine(GHOST_FADE_TYPE_ENUM.FADEOUT);
                // A machine that is still there means the part is not off yet. The decision is
                // then remembered, and PartIsOff() acts on it; otherwise the way back starts now.
                isDecided = machine != null;
                if (!isDecided)
                    PutOn();
                break;
        }
    }

    /// <summary>Reports that don't belong to the present step are none of its business.</summary>
    public void Hear(ScenarioTrigger trigger)
    {
        // Reports can arrive after the last step, when the machine has been dropped.
        if (machine == null)
        {
            // With the torso the hands count as put on as soon as they are near, and move on for a moment.
            if (trigger != ScenarioTrigger.HAND_ASSEMBLY_ANIMATION_COMPLITE)
                wzLog.Warn(hangar, "Подозрение на баг. Попытка вызвать сообщение-триггер из анимации узла сборки, но сейчас нет активного сценария.");
        }
        else if (machine.CanFire(trigger))
        {
            // Fire() throws on a trigger that the state doesn't permit, so CanFire() is asked
            // first. It checks the guards too: when the left hand reports HAND_DISASSEMBLED while
            // the right one is still on, the report is passed over, and the one from the right
            // hand takes the step.
            wzLog.Info(hangar, $"Fire: {trigger}");
            machine.Fire(trigger);
        }
    }

    /// <summary>Shows what he had as a preview.</summary>
    public void CreateGhostFromActualParts() =>
        ghosts.CreateGhost(Group, hero.TorsoName, hero.HandName(HAND_TYPE_ENUM.LEFT), hero.HandName(HAND_TYPE_ENUM.RIGHT));

    /// <summary>Whatever was being done to him is over.</summary>
    public void OnScenarioComplited() => (machine, running) = (null, EMPTY);

    // The way off

    StateMachine<ScenarioState, ScenarioTrigger> TakeOffTorso()
    {
        var steps = From(ScenarioState.ON_DEFAULT);
        steps.Configure(ScenarioState.ON_DEFAULT).Permit(ScenarioTrigger.START_DISASSEMBLY, ScenarioState.HAND_DISASSEMBLING);
        // Both arms start together, and the torso waits until both hands are off, in whatever
        // order they finish.
        steps.Configure(ScenarioState.HAND_DISASSEMBLING).OnEntry(() => MoveHands(PART_SELECT))
            .PermitIf(ScenarioTrigger.HAND_DISASSEMBLED, ScenarioState.TORSO_HIDING, () => AreHands(on: false));
        steps.Configure(ScenarioState.TORSO_HIDING).OnEntry(() => hangar.AssembleTorso.SetTargetState(PART_SELECT))
            .Permit(ScenarioTrigger.TORSO_HIDING_ANIMATION_COMPLITE, ScenarioState.ON_EDIT);
        steps.Configure(ScenarioState.ON_EDIT).OnEntry(PartIsOff);
        return steps;
    }

    StateMachine<ScenarioState, ScenarioTrigger> TakeOffHand()
    {
        var steps = From(ScenarioState.ON_DEFAULT);
        steps.Configure(ScenarioState.ON_DEFAULT).Permit(ScenarioTrigger.START_DISASSEMBLY, ScenarioState.HAND_DISASSEMBLING);
        // A single hand waits for the end of its animation, not for HAND_DISASSEMBLED as the
        // torso's scenario does.
        steps.Configure(ScenarioState.HAND_DISASSEMBLING).OnEntry(() => Arm.SetTargetState(PART_SELECT))
            .Permit(ScenarioTrigger.HAND_DISASSEMBLY_ANIMATION_COMPLITE, ScenarioState.ON_EDIT);
        steps.Configure(ScenarioState.ON_EDIT).OnEntry(PartIsOff);
        return steps;
    }

    void PartIsOff()
    {
        // From here on Complete() takes the part as off and starts the way back itself.
        machine = null;
        if (isDecided)
        {
            // There is nothing left to choose, so nothing to preview either.
            PutOn();
            return;
        }
        hangar.TellPartIsOff();
        CreateGhostFromActualParts();
    }

    // The way back

    void PutOn()
    {
        // Complete() and PartIsOff() come here for a torso or a hand alone, so what is not
        // CHANGE_TORSO is one of the hands.
        machine = running == CHANGE_TORSO ? PutOnTorso() : PutOnHand();
        machine.Fire(ScenarioTrigger.START_ASSEMBLY);
    }

    StateMachine<ScenarioState, ScenarioTrigger> PutOnTorso()
    {
        var steps = From(ScenarioState.ON_EDIT);
        steps.Configure(ScenarioState.ON_EDIT).Permit(ScenarioTrigger.START_ASSEMBLY, ScenarioState.TORSO_SHOWING);
        // The hands don't wait for the torso to be all the way up: it reports earlier when they
        // may start.
        steps.Configure(ScenarioState.TORSO_SHOWING).OnEntry(() => hangar.AssembleTorso.SetTargetState(DEFAULT))
            .Permit(ScenarioTrigger.TORSO_SHOWING_CAN_START_HAND_ASSEMBLE, ScenarioState.HAND_ASSEMBLING);
        // Ends as soon as both hands count as assembled. Their later
        // HAND_ASSEMBLY_ANIMATION_COMPLITE then finds no machine, which is why Hear() doesn't warn
        // about that one.
        steps.Configure(ScenarioState.HAND_ASSEMBLING).OnEntry(() => MoveHands(DEFAULT))
            .PermitIf(ScenarioTrigger.HAND_ASSEMBLED, ScenarioState.ON_DEFAULT, () => AreHands(on: true));
        steps.Configure(ScenarioState.ON_DEFAULT).OnEntry(PartIsOn);
        return steps;
    }

    StateMachine<ScenarioState, ScenarioTrigger> PutOnHand()
    {
        var steps = From(ScenarioState.ON_EDIT);
        steps.Configure(ScenarioState.ON_EDIT).Permit(ScenarioTrigger.START_ASSEMBLY, ScenarioState.HAND_ASSEMBLING);
        steps.Configure(ScenarioState.HAND_ASSEMBLING).OnEntry(() => Arm.SetTargetState(DEFAULT))
            .Permit(ScenarioTrigger.HAND_ASSEMBLY_ANIMATION_COMPLITE, ScenarioState.ON_DEFAULT);
        steps.Configure(ScenarioState.ON_DEFAULT).OnEntry(PartIsOn);
        return steps;
    }

    void PartIsOn()
    {
        // The scenario is closed before the hangar is told, so whoever hears of it can start the
        // next one without a warning.
        OnScenarioComplited();
        hangar.TellPartIsOn();
    }

    // Another Captain

    StateMachine<ScenarioState, ScenarioTrigger> ChangePreset()
    {
        var steps = From(ScenarioState.ON_DEFAULT);
        // A machine doesn't enter the state it begins in, so PresetIsChanged() runs on the return
        // to ON_DEFAULT and not at the start.
        steps.Configure(ScenarioState.ON_DEFAULT).OnEntry(PresetIsChanged).Permit(ScenarioTrigger.START_DISASSEMBLY, ScenarioState.TORSO_HIDING);
        steps.Configure(ScenarioState.TORSO_HIDING).OnEntry(() => hangar.AssembleTorso.SetTargetState(PRESET_CHANGE))
            .Permit(ScenarioTrigger.TORSO_HIDING_ANIMATION_COMPLITE, ScenarioState.TORSO_SHOWING);
        steps.Configure(ScenarioState.TORSO_SHOWING).OnEntry(() =>
        {
            // The old Captain has reported that he is hidden, so the exchange is not seen. The new
            // parts are built before anyone is told of them.
            hangar.BuildHero();
            hangar.TellPresetChanged();
        }).Permit(ScenarioTrigger.TORSO_SHOWING_ANIMATION_COMPLITE, ScenarioState.ON_DEFAULT);
        return steps;
    }

    void PresetIsChanged()
    {
        OnScenarioComplited();
        hangar.TellPresetChangeIsOver();
    }

    /// <summary>
    /// Read when a step is entered, by which time Start() has set the running scenario. Anything
    /// but CHANGE_HAND_L gives the right arm, so this suits the hand scenarios alone.
    /// </summary>
    AssembleGroupHand Arm => running == CHANGE_HAND_L ? hangar.AssembleL : hangar.AssembleR;

    /// <summary>
    /// Not a plain opposite: with one hand on and one off, the answer is false for both values.
    /// </summary>
    bool AreHands(bool on) => hangar.AssembleL.HandIsAssembled == on && hangar.AssembleR.HandIsAssembled == on;

    void MoveHands(HANGAR_PART_EDIT_STATE_ENUM to)
    {
        hangar.AssembleL.SetTargetState(to);
        hangar.AssembleR.SetTargetState(to);
    }

    /// <summary>
    /// Immediate means that a trigger fired from within an entry action is carried out there and
    /// then, not queued until the outer one is done.
    /// </summary>
    static StateMachine<ScenarioState, ScenarioTrigger> From(ScenarioState first) => new(first, FiringMode.Immediate);
}
