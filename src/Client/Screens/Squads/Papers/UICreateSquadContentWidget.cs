using System.Text.RegularExpressions;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>The papers of a squad: to found one, to change those of one's own, or only to read.</summary>
public sealed class UICreateSquadContentWidget : UIBase
{
    const int INCREMENT_STEP = 200, MAX_FAME = 4600;

    // These carry the squad as it is written down
    public readonly UIAction<SyncData.SquadInfo> CreateSquadEvent = new(), SaveEvent = new();

    /// <summary>The player wants to change the badge part by part.</summary>
    public readonly UIAction<SyncData.Badge> BadgeEditEvent = new();

    public SceneObject Content = null!, CreatingSquadText = null!, Slogan = null!;
    public UIBadgeWidget badge = null!;
    public InputProxy SquadNameInput = null!, SquadDescription = null!;
    public WzText SquadViewName = null!, SquadViewDescription = null!, CurrentTypeText = null!, CurrentFameText = null!;
    public SceneObject SquadViewDescriptionContent = null!;
    public UISelectableItem CreateButton = null!, SaveButton = null!, EditBadgeButton = null!;
    public UIIconValueCostCounter CreateCostCounter = null!;

    /// <summary>What only changes something.</summary>
    public UISelectableItem[] ButtonsForDisabling = [];

    SyncData.SquadInfo? _info;
    SquadType _currentType;
    int _currentFame, _currentBadgeIndex;

    static ConfigConstants Constants => RulesContext.Client.Config.Constants;

    // The server founds nobody whose name has blanks at its ends, or two in a row.
    string SquadName => TypedText.Fit(SquadNameInput.Written, longest: 0).Trim();

    /// <param name="draft">What was written before; null for empty papers.</param>
    public void OpenCreateSquadMode(SyncData.SquadInfo? draft = null)
    {
        Prepare(null, isReadOnly: false);
        OnBadgeStep(1);
        SquadDescription.Message = draft?.description ?? "";
        if (draft != null)
        {
            (SquadNameInput.Message, _currentType, _currentFame) = (draft.name ?? "", (SquadType)draft.type, draft.min_fame);
            ShowBadge(draft.badge);
            ShowDoor();
        }
        CreateCostCounter.SetupCost(new CostValueType(Constants.squad_cost, ResourceType.minerals));
    }

    public void OpenEditSquadMode(SyncData.SquadInfo info)
    {
        Prepare(info, isReadOnly: false);
        SaveButton.SetActive(true);
    }

    public void OpenViewSquadMode(SyncData.SquadInfo info)
    {
        Prepare(info, isReadOnly: true);
        // Bots speak every language.
        SquadViewDescription.text = SyncData.SquadInfo.IsOfBots(info.name) ? Words.DescriptionOfBots : info.description ?? "";
    }

    /// <summary>Between the order and the server's answer there is nothing to press.</summary>
    public void ShowCreatingSquadMessage() => ShowCreating(true);

    /// <summary>The squad could not be founded. Everything stands as it was written.</summary>
    public void ComeBack() => ShowCreating(false);

    /// <summary>Notes the squad as it stands in the papers.</summary>
    public void WriteTo(SyncData.SquadInfo squad) => (squad.badge, squad.name, squad.description, squad.type, squad.min_fame)
        = (badge.Badge, SquadName, SquadDescription.Written, (int)_currentType, _currentFame);

    /// <summary>The badge was changed part by part.</summary>
    public void RedrawBadge() => ShowBadge(badge.Badge);

    // Called by the buttons

    public void OnBadgeStep(int step)
    {
        _currentBadgeIndex += step;
        ShowBadge(_currentBadgeIndex == 0 && _info != null ? CopyOf(_info.badge)
            : step > 0 ? BadgeGenerator.Instance().GetNextBadge()
            : BadgeGenerator.Instance().GetPreviousBadge());
    }

    public void OnTypeStep(int step)
    {
        var types = Enum.GetValues<SquadType>();
        _currentType = types[(Array.IndexOf(types, _currentType) + step + types.Length) % types.Length];
        ShowDoor();
    }

    public void OnFameStep(int step)
    {
        _currentFame = Math.Clamp(_currentFame + step * INCREMENT_STEP, 0, MAX_FAME);
        ShowDoor();
    }

    public void OnCreateSquad() => InvokeUIAction(CreateSquadEvent, ComposeSquadInfo());

    public void OnSaveClick() => InvokeUIAction(SaveEvent, ComposeSquadInfo());

    public void OnBadgeEdit()
    {
        if (badge.Badge is { } shown)
            InvokeUIAction(BadgeEditEvent, shown);
    }

    // What may be written

    public static string ControlSquadNameMaxChars(string line)
    {
        if (line.Length > Constants.squad_name_max_chars)
            App.get.ShowMessage(Words.SquadNameError, MessageDetailsType.Critical);
        return Regex.Replace(Cut(line, Constants.squad_name_max_chars), GlobalConstants.FormLoginInputConstants.AlwaysSquadNameSymbolsFilter, "");
    }

    public static string ControlDescriptionText(string text) => Cut(text, Constants.squad_description_max_chars);

    protected override void OnCreated()
    {
        base.OnCreated();
        SquadNameInput.InputOwnerTextControlEvent += ControlSquadNameMaxChars;
        SquadDescription.InputOwnerTextControlEvent += ControlDescriptionText;
    }

    void Prepare(SyncData.SquadInfo? info, bool isReadOnly)
    {
        _info = info;
        ShowCreating(false);
        Slogan.Active = info == null;
        CreateButton.SetActive(info == null);
        SaveButton.SetActive(false);
        // A squad keeps its name for ever.
        (SquadNameInput.Object.Active, SquadViewName.Object.Active) = (info == null, info != null);
        SquadDescription.Object.Active = !isReadOnly;
        SquadViewDescriptionContent.Active = isReadOnly;
        // Between the buttons that change them they stand in the middle.
        CurrentTypeText.alignment = CurrentFameText.alignment = isReadOnly ? TextAnchor.MiddleLeft : TextAnchor.MiddleCenter;
        // Who only reads sees no way to change anything.
        foreach (var button in ButtonsForDisabling.Append(EditBadgeButton))
        {
            button.interactable = !isReadOnly;
            button.SetActive(!isReadOnly);
        }
        if (info != null)
        {
            _currentBadgeIndex = 0;
            (_currentType, _currentFame) = ((SquadType)info.type, info.min_fame);
            ShowBadge(CopyOf(info.badge));
            SquadDescription.Message = info.description ?? "";
            SquadNameInput.Message = SquadViewName.text = info.name ?? "";
        }
        ShowDoor();
    }

    SyncData.SquadInfo ComposeSquadInfo()
    {
        var squad = new SyncData.SquadInfo();
        WriteTo(squad);
        return squad;
    }

    void ShowBadge(SyncData.Badge? shown) => badge.InitWithBadge(shown, LeagueHelper.GetShieldLeagueColors(_info?.GetLeagueLevel() ?? 0));

    void ShowDoor()
    {
        CurrentTypeText.text = L10N.GetLocalizedEnumTypeValueSquadType(_currentType);
        CurrentFameText.text = L10N.ToDigitNumber(_currentFame);
    }

    void ShowCreating(bool creating) => (Content.Active, CreatingSquadText.Active) = (!creating, creating);

    // What the player tries out here is nobody else's badge yet.
    static SyncData.Badge? CopyOf(SyncData.Badge? badge) =>
        badge is { badge_packed: { Length: > 0 } packed } ? SyncData.Badge.Unpack(packed) : badge == null ? null : SyncData.Badge.CreateCloneBage(badge);

    static string Cut(string text, int longest) => text.Length > longest ? text[..longest] : text;
}
