using System.Numerics;
using Vantorel.Engine;
using static Vorrak.HeroicCardsHelper;

namespace Vorrak.Hangar;

/// <summary>
/// The hold of the player's ship, where his Captain stands on a turntable between two clockwork arms and is dressed. It tells its visitor what comes
/// about.
/// </summary>
public sealed class HangarViewController : Component
{
    public enum ScenarioState { ON_DEFAULT = 0, HAND_DISASSEMBLING = 1, TORSO_HIDING = 2, ON_EDIT = 3, TORSO_SHOWING = 4, HAND_ASSEMBLING = 5 }

    /// <summary>What the groups' animations report.</summary>
    public enum ScenarioTrigger
    {
        START_DISASSEMBLY = 0,
        HAND_DISASSEMBLED = 1,
        HAND_DISASSEMBLY_ANIMATION_COMPLITE = 2,
        TORSO_HIDING_ANIMATION_COMPLITE = 3,
        START_ASSEMBLY = 4,
        TORSO_SHOWING_CAN_START_HAND_ASSEMBLE = 5,
        TORSO_SHOWING_ANIMATION_COMPLITE = 6,
        HAND_ASSEMBLED = 7,
        HAND_ASSEMBLY_ANIMATION_COMPLITE = 8,
    }

    readonly HangarHero hero;
    readonly HangarScenario scenario;
    readonly HangarGhosts ghosts;
    IHangarVisitor? visitor; // nobody in a picture of the mere template
    HANGAR_VIEW_FOCUS_STATE_ENUM view;
    Routine? description;
    bool pointsHaveMoved;
    (int Width, int Height, float? Fov) sight;

    public HangarViewController()
    {
        hero = new(this);
        ghosts = new(this, hero);
        scenario = new(this, hero, ghosts);
    }

    // What the template says

    /// <summary>Its special animations frame the views, by their numbers.</summary>
    public AnimatorViewController? CameraAnimatorVC;
    public HangarCameraViewController? HangarCameraVC;

    public List<AssembleGroupRotationsHolderByState> AssembleGroupRotationsByStateHolderArray = [];

    public AssembleGroupTorso AssembleTorso = null!;
    public AssembleGroupHand AssembleL = null!, AssembleR = null!;

    /// <summary>The shoulders for which the clockwork arms are laid out.</summary>
    public SceneObject ReferenceSholderPosTrL = null!, ReferenceSholderPosTrR = null!;

    public SceneObject GhostTorsoLinkTr = null!;

    /// <summary>By so many degrees he holds his hands apart here, or what he carries would hide his face.</summary>
    public float HandsSpread;

    /// <summary>Where the marks are for parts that don't say it themselves.</summary>
    public SceneObject DefaultHeroPartPointerTr_LH = null!, DefaultHeroPartPointerTr_RH = null!, DefaultHeroPartPointerTr_Torso = null!;

    public GhostParamsHolder GhostParams = new();
    public VfxInstfntiateProperties UpgradePartFX = new();
    public List<DefaultShapeDescForUpgradePartFx> DefaultShapeDescForUpgradePartFxList = [];

    // In seconds
    public float PlatformRotationTime = 1.5f, AssembleArmRotationTimelenght = 1, WaitToShowPartDescriptionUIGroup = 0.75f;

    public static HANGAR_VIEW_FOCUS_STATE_ENUM GetHangarViewStateBySlotName(string? slot) => GetSlotTypeByString(slot ?? "") switch
    {
        Slots.torso => HANGAR_VIEW_FOCUS_STATE_ENUM.ON_TORSO,
        Slots.l_arm => HANGAR_VIEW_FOCUS_STATE_ENUM.ON_L_HAND,
        Slots.r_arm => HANGAR_VIEW_FOCUS_STATE_ENUM.ON_R_HAND,
        _ => HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT,
    };

    public static HANGAR_ASSEMBLE_GROUP_TYPE_ENUM GetHangarGroupTypeBySlotName(string? slot) => GetSlotTypeByString(slot ?? "") switch
    {
        Slots.l_arm => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND,
        Slots.r_arm => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND,
        _ => HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO,
    };

    // Its life

    /// <summary>Also builds the Captain again when his deck has changed behind the hangar's back.</summary>
    public void OnInstantiate(IHangarVisitor opener)
    {
        visitor = opener;
        AssembleTorso.OnInstantiate(this, HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.TORSO);
        AssembleL.OnInstantiate(this, HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND);
        AssembleR.OnInstantiate(this, HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND);
        BuildHero();
        SetViewState(HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT, instantly: true, forced: true);
        pointsHaveMoved = true;
    }

    public void OnRelease()
    {
        ghosts.ClearAllGhostParts();
        hero.ClearAllParts();
        AssembleTorso.OnRelease();
        AssembleL.OnRelease();
        AssembleR.OnRelease();
        description?.Stop();
    }

    // Looking at him

    public void SetViewState(HANGAR_VIEW_FOCUS_STATE_ENUM state, bool instantly, bool forced)
    {
        if (state == view && !forced)
            return;
        if (AssembleGroupRotationsByStateHolderArray.Find(one => one.State == state) is { } angles)
            TurnTo(angles, instantly);
        CameraAnimatorVC?.SetSpecialState((int)state, instantly);
        visitor?.OnNewStateEvent(view, state);
        view = state;
    }

    public void SetViewState(string? slot, bool instantly, bool forced) => SetViewState(GetHangarViewStateBySlotName(slot), instantly, forced);

    /// <summary>Left hand, right hand, body.</summary>
    public SelectPointWorldPositionPairData[] GetWorldPositionsForHeroSelectPartPoints() =>
    [
        new(Slots.l_arm, PointOf(hero.Hand(HAND_TYPE_ENUM.LEFT), DefaultHeroPartPointerTr_LH)),
        new(Slots.r_arm, PointOf(hero.Hand(HAND_TYPE_ENUM.RIGHT), DefaultHeroPartPointerTr_RH)),
        new(Slots.torso, PointOf(hero.Torso, DefaultHeroPartPointerTr_Torso)),
    ];

    /// <param name="in_force">They are sent now, and not in the next frame.</param>
    public void SetNeedUpdateHeroSelectPointsForUI(bool in_force)
    {
        pointsHaveMoved = true;
        if (in_force)
            UpdateHeroSelectPointsForUI();
    }

    public void UpdateHeroSelectPointsForUI()
    {
        pointsHaveMoved = false;
        visitor?.OnHeroSelectPointsUpdatePositions(GetWorldPositionsForHeroSelectPartPoints());
    }

    // The player turns him

    public void OnBeginDragHandler(Vector2 startDragScreenPosition)
    {
        description?.Stop();
        AssembleTorso.OnBeginDrag();
    }

    public void OnDragHandler(Vector2 dragScreenDelta) => AssembleTorso.OnDrag(dragScreenDelta);

    public void OnEndDragHandler(Vector2 endDragScreenPosition) => AssembleTorso.OnEndDrag();

    public void OnStartBackRotationAfterDrag() => visitor?.OnStartBackRotationAfterDragEvent();

    // Dressing him

    public void StartScenario(HANGAR_ANIMATION_SCENARIO_ENUM type) => scenario.Start(type);

    /// <summary>Takes off the part that the camera looks at; with the whole Captain in view, changes all of him.</summary>
    public void StartScenarioByActualView_Debug() => StartScenario(view switch
    {
        HANGAR_VIEW_FOCUS_STATE_ENUM.ON_TORSO => HANGAR_ANIMATION_SCENARIO_ENUM.CHANGE_TORSO,
        HANGAR_VIEW_FOCUS_STATE_ENUM.ON_L_HAND => HANGAR_ANIMATION_SCENARIO_ENUM.CHANGE_HAND_L,
        HANGAR_VIEW_FOCUS_STATE_ENUM.ON_R_HAND => HANGAR_ANIMATION_SCENARIO_ENUM.CHANGE_HAND_R,
        _ => HANGAR_ANIMATION_SCENARIO_ENUM.CHANGE_PRESET,
    });

    /// <summary>Puts the part back that was taken off.</summary>
    public void CompliteScenario() => scenario.Complete();

    /// <summary>Puts another part, or the old one, on for good. A card that nobody knows leaves him the part that he had.</summary>
    public void ChangePart(string? slot, int cardCode)
    {
        if (TemplateOf(cardCode) is { Length: > 0 } template)
            switch (GetHangarGroupTypeBySlotName(slot))
            {
                case HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.L_HAND: ChangeHand(HAND_TYPE_ENUM.LEFT, template); break;
                case HANGAR_ASSEMBLE_GROUP_TYPE_ENUM.R_HAND: ChangeHand(HAND_TYPE_ENUM.RIGHT, template); break;
                default: ChangeTorso(template); break;
            }
        CompliteScenario();
    }

    public void ChangeTorso(string template) => hero.ChangeTorso(template);

    public void ChangeHand(HAND_TYPE_ENUM in_handType, string template)
    {
        if (template != hero.HandName(in_handType))
            (in_handType == HAND_TYPE_ENUM.LEFT ? AssembleL : AssembleR).HandChangeFX.CreateVFX();
        hero.ChangeHand(in_handType, template);
    }

    /// <summary>Shows what another part would look like.</summary>
    public void ChangeGhostPart(int cardCode)
    {
        if (TemplateOf(cardCode) is { Length: > 0 } template)
            ChangeGhostPart(template);
    }

    public void ChangeGhostPart(string template) => ghosts.ChangeGhostPart(scenario.Group, template);

    /// <summary>The part has been raised.</summary>
    public void MakePartUpgradeFX(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM in_partType)
    {
        if (hero.PartOf(in_partType) is not { } part)
        {
            wzLog.Warn(this, $"Нет части {in_partType} для эффекта апгрейда");
            return;
        }
        if (part.GetUpgradeFxBoundCollider is BoxCollider box)
            HangarUpgradePartViewController.CreateAndInitUpgradePartFX(UpgradePartFX, box.Object, new(box.Center, box.Size));
        else if (DefaultShapeDescForUpgradePartFxList.Find(one => one.PartType == in_partType) is { } usual)
            HangarUpgradePartViewController.CreateAndInitUpgradePartFX(UpgradePartFX, ((Component)part).Object, new(usual.Center, usual.Size));
        else
            wzLog.Warn(this, $"Ошибка сетапа ангара, нет стандартного для части {in_partType} описателя области частиц");
    }

    // What its three groups report

    public void TriggerCallFromAssembleGroupAnimation(ScenarioTrigger trigger) => scenario.Hear(trigger);

    public void OnHandDisassembled(HAND_TYPE_ENUM in_handType, SceneObject in_parentTransform) => hero.HandOver(in_handType, in_parentTransform);

    public void OnHandAssembled(HAND_TYPE_ENUM in_handType) => hero.TakeBack(in_handType);

    public void ShakeCamera(float relativeAmplitude) => HangarCameraVC?.Shake(relativeAmplitude);

    public void StopShakeCamera() => HangarCameraVC?.StopShake();

    // What a scenario brings about

    internal void BuildHero()
    {
        var (torso, left, right) = visitor!.RequestHeroPartsCardCodesEvent();
        hero.InstantiateHeroWithAllParts(TemplateOf(torso), TemplateOf(left), TemplateOf(right));
    }

    internal void TellPartIsOff() => visitor?.ShowChangePartGuiEvent();

    internal void TellPartIsOn() => visitor?.ShowPartDescriptionGuiEvent();

    internal void TellPresetChanged() => visitor?.OnPresetChangedEvent();

    internal void TellPresetChangeIsOver()
    {
        visitor?.AnimationCompletedOnPresetChangedEvent();
        SetNeedUpdateHeroSelectPointsForUI(in_force: true);
    }

    protected override void OnFrame()
    {
        ghosts.Show();
        // The marks come up with another Captain. The camera takes to another window after this frame.
        pointsHaveMoved |= scenario.ChangesCaptain | sight != (sight = (Window.Width, Window.Height, HangarCameraVC?.Eyes.Fov));
        if (pointsHaveMoved)
            UpdateHeroSelectPointsForUI();
    }

    void TurnTo(AssembleGroupRotationsHolderByState angles, bool instantly)
    {
        // A turntable that still coasts after a drag would turn him away again.
        AssembleTorso.ResetDrag();
        Rotate(AssembleTorso, angles.TorsoPlateAngle, PlatformRotationTime);
        Rotate(AssembleL, angles.LHandAssemblerAngle, AssembleArmRotationTimelenght);
        Rotate(AssembleR, angles.RHandAssemblerAngle, AssembleArmRotationTimelenght);
        visitor?.HideGuiEvent();
        description?.Stop();
        if (angles.State != HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT)
            description = Routines.Start(ShowDescription(), this);

        void Rotate(AssembleGroupBase group, float angle, float time) =>
            group.SetRotation(Turn.About(Vector3.UnitY, angle), instantly ? null : time);
    }

    IEnumerator<Wait?> ShowDescription()
    {
        yield return Wait.Game(WaitToShowPartDescriptionUIGroup);
        visitor?.ShowPartDescriptionGuiEvent();
    }

    static Vector3 PointOf(IArenaHeroPartViewController? part, SceneObject otherwise) => (part?.GetHeroPartUiPointerTransform ?? otherwise).Position;

    static string? TemplateOf(int cardCode) => OneShotScreenshotsPool.GetHeroCardPrefabName(cardCode);

    /// <summary>How turntable and arms stand in one view, in degrees.</summary>
    public sealed class AssembleGroupRotationsHolderByState
    {
        public HANGAR_VIEW_FOCUS_STATE_ENUM State;
        public float TorsoPlateAngle, LHandAssemblerAngle, RHandAssemblerAngle;
    }

    public enum GHOST_FADE_TYPE_ENUM { FADEIN = 0, FADEOUT = 1 }

    /// <summary>The look of parts that are only thought of.</summary>
    public sealed class GhostParamsHolder
    {
        // In seconds
        public float FadinTime = 0.5f, FadoutTime = 0.25f;

        public Vector4 FillColorUp = new(0.23f, 0.66f, 1, 1), FillColorDown = new(0.04f, 0.26f, 0.46f, 1);
        public Vector4 RimColorUp = Vector4.One, RimColorDown = Vector4.One;

        /// <summary>Between these heights the colours change.</summary>
        public Vector2 HeightGradientRange = new(0, 2.5f);

        /// <summary>A bright line sweeps over them now and then.</summary>
        public Vector2 ScanlineValueRange = new(0, -12);
        public float ScanlineWide = 10, ScanlineTimelenght = 1, ScanlineWaitPeriod = 4;
    }

    /// <summary>The room that light takes when a part is raised which doesn't say it itself.</summary>
    public sealed class DefaultShapeDescForUpgradePartFx
    {
        public HANGAR_ASSEMBLE_GROUP_TYPE_ENUM PartType;
        public Vector3 Center, Size = Vector3.One;
    }
}
