/*
 * A test panel for swapping the Captain's torso and hands, driven from two sides. The hangar calls
 * the visitor methods: a new view state sets the group, and later calls show the description or
 * the choice of parts for that group. Button handlers answer by asking the hangar to change its
 * view, preview a part or put one on. The parts in use are kept here by group, apart from the
 * hangar's own state.
 */
using Vantorel.Engine;
using static Vorrak.Hangar.HANGAR_ASSEMBLE_GROUP_TYPE_ENUM;

namespace Vorrak.Hangar;

/// <summary>
/// Lets testers try the Captain's parts in the bare hangar, without the player's cards and without the server: "shot hangar-try --live" shows it.
/// </summary>
public sealed class HangarDebugUI : Component, IHangarVisitor
{
    // States of the panels, and of a part's button
    const int SHOWN_GROUP_ANIMATION_INDEX = 1, HIDDEN_GROUP_ANIMATION_INDEX = 0, FOCUS_GROUP_ANIMATION_INDEX = 1, UNFOCUS_GROUP_ANIMATION_INDEX = 0;

    UIGroup description = null!, choice = null!;
    /// <summary>
    /// Indexed by the group's number, so torso and both hands must be numbered within 0 to 2.
    /// </summary>
    readonly HeroPartDesc?[] current = new HeroPartDesc?[3];
    /// <summary>
    /// The part in use when the choice was opened, to which Back returns, and the one pressed last,
    /// which Apply puts on.
    /// </summary>
    HeroPartDesc? beforeChange, selected;
    HANGAR_ASSEMBLE_GROUP_TYPE_ENUM group;

    public List<HeroPartDesc> TorsoPartsList = [], LHandPartsList = [], RHandPartsList = [];
    public AnimatorViewController PartDescriptionGroupAnimatorVC = null!, PartSelectGroupAnimatorVC = null!;

    /// <summary>At least as many as the longest list has parts.</summary>
    public List<PartBtn> PartBtnList = [];

    public PartBtn CurrentPartDescriptionBtn = null!;

    /// <summary>The Captain to begin with; see also <see cref="SetAllCurrentParts"/>.</summary>
    public (int Torso, int Left, int Right) Cards { get; set; }

    public void OnInstantiate()
    {
        // The canvas gets its camera from UICamera, which must therefore be there before this
        // component is created.
        Object.Get<Canvas>()!.Camera = UICamera.get.Camera;
        description = new(PartDescriptionGroupAnimatorVC, isVisible: false);
        choice = new(PartSelectGroupAnimatorVC, isVisible: false);
    }

    /// <param name="torso">The templates' names.</param>
    public void SetAllCurrentParts(string? torso, string? left, string? right)
    {
        // A null name, or one that is not in the group's list, leaves that group with no current
        // part.
        foreach (var (part, name) in new[] { (TORSO, torso), (L_HAND, left), (R_HAND, right) })
            current[(int)part] = PartsOf(part).Find(one => one.Name == name);
    }

    public void ShowPartSelectGroup(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM in_group)
    {
        group = in_group;
        var parts = PartsOf(group);
        for (var i = 0; i < PartBtnList.Count; i++)
        {
            // Button i stands for part i. With 6 buttons and 4 parts, buttons 4 and 5 are switched
            // off and skipped.
            PartBtnList[i].Btn.Object.Active = i < parts.Count;
            if (i >= parts.Count)
                continue;
            PartBtnList[i].Show(parts[i]);
            // Compared by reference, so the current part must be the very object from this list.
            var isCurrent = parts[i] == current[(int)group];
            if (isCurrent)
                beforeChange = selected = parts[i];
            PartBtnList[i].Focus(isCurrent);
        }
        choice.SetVisibility(true, instantly: false);
    }

    public void ShowPartDescriptionGroup(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM in_group)
    {
        // With no current part the panel still opens, and its button keeps the picture it had.
        if (current[(int)in_group] is { } part)
            CurrentPartDescriptionBtn.Show(part);
        description.SetVisibility(true, instantly: false);
    }

    public void HidePartSelectGroup(bool instantly) => choice.SetVisibility(false, instantly);

    public void HidePartDescriptionGroup(bool instantly) => description.SetVisibility(false, instantly);

    public void HideAll(bool instantly)
    {
        HidePartDescriptionGroup(instantly);
        HidePartSelectGroup(instantly);
    }

    // Its buttons

    /// <param name="in_slot">"torso", "l_arm" or "r_arm".</param>
    public void OnLookBtnClick(string in_slot) => Hangar?.SetViewState(in_slot, instantly: false, forced: false);

    public void OnChangePartBtnClick()
    {
        // Hidden before the scenario starts, so that a panel the hangar calls up during that call
        // is not hidden again.
        HideAll(instantly: false);
        Hangar?.StartScenarioByActualView_Debug();
    }

    public void OnPartDescriptionGroupBackBtnClick()
    {
        HideAll(instantly: false);
        Hangar?.SetViewState(HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT, instantly: false, forced: false);
    }

    /// <summary>
    /// The index is the place in the current group's list, the same order in which
    /// ShowPartSelectGroup laid out the buttons.
    /// </summary>
    public void OnPartSelectBtnClick(int index)
    {
        var part = PartsOf(group)[index];
        // Pressing the selected part again changes nothing; only Apply puts it on.
        if (part == selected)
        {
            wzLog.Info(this, "Повторно нажимаем на кнопку, подтверждая выбор части");
            return;
        }
        selected = part;
        // Runs over the parts, not the buttons, and so relies on there being a button for each
        // part.
        for (var i = 0; i < PartsOf(group).Count; i++)
            PartBtnList[i].Focus(i == index);
        // Only the preview changes here; current is written when the choice is completed.
        Hangar?.ChangeGhostPart(part.Name);
        wzLog.Info(this, "Выбрали новую часть");
    }

    public void OnApplayPartBtnClick() => OnCompliteSelectPart(selected);

    /// <summary>
    /// Going back takes the same road as applying, but with the earlier part, so the hangar is
    /// given a part and its scenario is completed either way.
    /// </summary>
    public void OnPartSelectGroupBackBtnClick() => OnCompliteSelectPart(beforeChange);

    public void OnCompliteSelectPart(HeroPartDesc? part)
    {
        // Without a part nothing happens: the panels stay and the scenario goes on.
        if (part == null)
            return;
        HideAll(instantly: false);
        current[(int)group] = part;
        switch (group)
        {
            case TORSO: Hangar?.ChangeTorso(part.Name); break;
            case L_HAND: Hangar?.ChangeHand(HAND_TYPE_ENUM.LEFT, part.Name); break;
            default: Hangar?.ChangeHand(HAND_TYPE_ENUM.RIGHT, part.Name); break;
        }
        // Comes after the change, so the hangar has been told the part's name before its scenario
        // is completed.
        Hangar?.CompliteScenario();
        // A second press of Back now finds no part and does nothing, until the choice is opened
        // again.
        beforeChange = null;
    }

    protected override void OnCreated() => OnInstantiate();

    /// <summary>
    /// Looked up on each use. Until the manager is initialized it is null, and the calls made
    /// through it do nothing.
    /// </summary>
    static HangarViewController? Hangar => ArenaHangarMgr.Initialized ? ArenaHangarMgr.instance.HangarVC : null;

    // The hangar tells when which panel has its time.

    (int Torso, int Left, int Right) IHangarVisitor.RequestHeroPartsCardCodesEvent() => Cards;

    /// <summary>
    /// Any state that is not a hand's counts as the torso. The two show events below read this
    /// group, so the state has to be announced before them.
    /// </summary>
    void IHangarVisitor.OnNewStateEvent(HANGAR_VIEW_FOCUS_STATE_ENUM previous, HANGAR_VIEW_FOCUS_STATE_ENUM next) => group = next switch
    {
        HANGAR_VIEW_FOCUS_STATE_ENUM.ON_L_HAND => L_HAND,
        HANGAR_VIEW_FOCUS_STATE_ENUM.ON_R_HAND => R_HAND,
        _ => TORSO,
    };

    void IHangarVisitor.ShowPartDescriptionGuiEvent() => ShowPartDescriptionGroup(group);

    void IHangarVisitor.ShowChangePartGuiEvent() => ShowPartSelectGroup(group);

    void IHangarVisitor.HideGuiEvent() => HideAll(instantly: false);

    // Decks, marks and drags are the screen's.

    void IHangarVisitor.OnPresetChangedEvent() { }

    void IHangarVisitor.AnimationCompletedOnPresetChangedEvent() { }

    void IHangarVisitor.OnStartBackRotationAfterDragEvent() { }

    void IHangarVisitor.OnHeroSelectPointsUpdatePositions(HeroicCardsHelper.SelectPointWorldPositionPairData[] points) { }

    List<HeroPartDesc> PartsOf(HANGAR_ASSEMBLE_GROUP_TYPE_ENUM part) => part switch
    {
        TORSO => TorsoPartsList,
        L_HAND => LHandPartsList,
        R_HAND => RHandPartsList,
        _ => throw new ArgumentOutOfRangeException(nameof(part)),
    };

    /// <summary>A part by its template.</summary>
    public sealed class HeroPartDesc
    {
        public string Name = "";
        public Sprite Icon = null!;
    }

    public sealed class PartBtn
    {
        public Button Btn = null!;
        public Image Picture = null!;
        public AnimatorViewController? PartBtn_AnimatorVC;

        public void Show(HeroPartDesc part) => Picture.Sprite = part.Icon;

        /// <summary>
        /// Switched at once, as the buttons are reused for another group's parts and should not
        /// play a change that nobody made.
        /// </summary>
        public void Focus(bool isCurrent) =>
            PartBtn_AnimatorVC?.SetSpecialState(isCurrent ? FOCUS_GROUP_ANIMATION_INDEX : UNFOCUS_GROUP_ANIMATION_INDEX, in_instantly: true);
    }

    /// <summary>A panel that is either shown or hidden.</summary>
    sealed class UIGroup
    {
        readonly AnimatorViewController animator;
        bool visibility;

        public UIGroup(AnimatorViewController animator, bool isVisible)
        {
            (this.animator, visibility) = (animator, isVisible);
            // Played even for the starting value, because SetVisibility skips an equal one and the
            // animator would otherwise keep whatever state it began in.
            Play(instantly: true);
        }

        public void SetVisibility(bool visible, bool instantly)
        {
            // HideAll may thus be called repeatedly without restarting an animation. It also means
            // that an instant hide does not cut short a gradual one already begun.
            if (visible == visibility)
                return;
            visibility = visible;
            Play(instantly);
        }

        void Play(bool instantly) => animator.SetSpecialState(visibility ? SHOWN_GROUP_ANIMATION_INDEX : HIDDEN_GROUP_ANIMATION_INDEX, instantly);
    }
}
