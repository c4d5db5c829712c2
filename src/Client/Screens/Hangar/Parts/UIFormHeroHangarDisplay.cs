/*
 * Presents one chosen part and the list of its alternatives, while the owner decides what happens:
 * it listens to the events and sets State, SelectedCardData and the list. State drives the
 * animator through Turn, and SelectedCardData fills the texts, buttons and numbers. The two don't
 * touch each other, so a change of part leaves the face as it is. RefreshScroll keeps the cards
 * and hands them to the scroll list, whose ScrollPopulated event leads on to FitScroll.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows the part of the Captain that the player looks at, with its numbers, and lets him choose among those that fit in its place. It lies under
/// the scene's view of that part.
/// </summary>
public sealed class UIFormHeroHangarDisplay : UIForm
{
    /// <summary>
    /// The numbers matter: Turn passes those of the two visible faces to the animator as its Face
    /// value.
    /// </summary>
    public enum FormState { Hidden = 0, ChangeCard = 1, CardDescription = 2 }

    static readonly int descriptionTrigger = Animator.Id("Description"), changeTrigger = Animator.Id("Change"), hideTrigger = Animator.Id("Hide");

    /// <summary>Which face goes when it is hidden.</summary>
    static readonly int shownFace = Animator.Id("Face");

    readonly Subscriptions news = new();

    public readonly UIAction OnApplyButtonClickedEvent = new();
    public readonly UIAction OnCancelButtonClickedEvent = new();

    /// <summary>Also what the button does that offers to raise the part: its page is the place for that.</summary>
    public readonly UIAction OnInfoButtonClickedEvent = new();

    public readonly UIAction OnChangeButtonClickedEvent = new();
    public readonly UIAction OnBackButtonClickedEvent = new();
    public readonly UIAction<UIHeroHangarDisplayWidget> OnItemClickedEvent = new();

    /// <summary>The parts from which the player chooses.</summary>
    public UIScrollList ItemsScroll = null!;

    public WZ_Btn ApplyButton = null!, CancelButton = null!, InfoButton = null!, UpgradeButton = null!, ChangeButton = null!, BackButton = null!;
    public WzText PartName = null!, LoadingMessage = null!, WhatItDoes = null!, DescriptionText = null!;

    /// <summary>Stands beside the parts from which the player chooses.</summary>
    public WzText WhatItWouldDo = null!;

    public UIHeroHangarDisplayWidget HeroCardItem = null!;
    public UIHeroHangarPropertiesInfo Properties = null!;
    public Animator StatesAnimatorController = null!;

    /// <summary>
    /// Holds the caller's own list, not a copy, so marking a card as selected here changes the
    /// caller's card too.
    /// </summary>
    public IReadOnlyList<CardItem> ScrollItemsData { get; private set; } = [];

    /// <summary>Which of its faces is shown.</summary>
    public FormState State
    {
        get;
        set
        {
            if (field == value)
                return;
            // Stored before turning, because Turn does nothing while the animator is not working;
            // OnEnabled then turns to the stored face.
            field = value;
            Turn(value);
        }
    }

    /// <summary>The part that is shown.</summary>
    public CardItem? SelectedCardData
    {
        get;
        set
        {
            field = value;
            // Without a part only the numbers are hidden; name, texts and buttons stay as the last
            // part left them.
            if (value == null)
            {
                Properties.Object.Active = false;
                return;
            }
            PartName.text = L10N.GetCardName(StringUtils.TextForm(value.Code), value.Name);
            WhatItDoes.text = WhatItWouldDo.text = L10N.GetLocalizedL10NInfo("does_" + StringUtils.TextForm(value.Code));
            DescriptionText.text = L10N.GetLocalizedL10NInfo(StringUtils.TextForm(value.Code));
            // This button and the next share one test, so exactly one of them is shown.
            UpgradeButton.Object.Active = value.CanUpgrade(0);
            InfoButton.Object.Active = !value.CanUpgrade(0);
            HeroCardItem.RefreshBase(value);
            Properties.Object.Active = true;
            Properties.Refresh(value.Code, value.Level);
        }
    }

    public void RefreshScroll(IReadOnlyList<CardItem> data)
    {
        ScrollItemsData = data;
        if (data.Count > 0)
        {
            ItemsScroll.Refresh(data);
            return;
        }
        // With no cards the message takes the list's place, until FitScroll hides it after a later
        // filling.
        ItemsScroll.Clear();
        ShowNoDataMessage();
    }

    public void UpdateItemsScrollOnNewSelectedItem(int selectedCardCode)
    {
        // With cards 155002 and 155006, passing 155006 clears the first and marks the second; a
        // code that isn't in the list clears both. The same list is then shown again to bring the
        // change to the widgets.
        foreach (var card in ScrollItemsData)
            card.Selected = card.Code == selectedCardCode;
        RefreshScroll(ScrollItemsData);
    }

    [Given] public void RefreshSelectedItemPropertiesDisplay(int code, int level) => Properties.Refresh(code, level);

    [Given] public void ShowLoadingMessage() => ShowMessage(GlobalConstants.DialogStrings.Loading);

    public void ShowNoDataMessage() => ShowMessage(GlobalConstants.DialogStrings.NoData);

    public void HideLoadingMessage() => LoadingMessage.Object.Active = false;

    [Given]
    public void SetApplyButtonInteractable(bool value)
    {
        UIExtentions.SetGrayScale(ApplyButton, !value);
        ApplyButton.Interactable = value;
    }

    /// <summary>
    /// Turns the animator only: State keeps its value, and OnEnabled goes back to that face.
    /// </summary>
    [Given] public void HideAll() => Turn(FormState.Hidden);

    // It may be asked for a face before it was ever on.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Turn(State);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The click event belongs to the widgets' class, so widgets need not be subscribed to one
        // by one.
        PassOn(UIHeroHangarDisplayWidget.OnItemClickedEvent, OnItemClickedEvent);
        news.Add(ItemsScroll.ScrollPopulated, FitScroll);
    }

    protected override void OnDestroyed() => news.Dispose();

    void FitScroll(UIScrollList list)
    {
        HideLoadingMessage();
        // Decided anew at each filling, since the number of cards settles whether there is
        // anything to scroll.
        if (list.ContentSizeLessThenScrollSize())
            list.Lock();
        else
            list.Unlock();
    }

    void ShowMessage(string text)
    {
        LoadingMessage.text = text;
        LoadingMessage.Object.Active = true;
    }

    void Turn(FormState to)
    {
        if (!StatesAnimatorController.Works)
            return;
        // Clears what earlier turns may have left waiting, so that only the trigger fired below
        // counts.
        foreach (var trigger in (int[])[descriptionTrigger, changeTrigger, hideTrigger])
            StatesAnimatorController.ClearTrigger(trigger);
        // Hiding leaves Face alone: going from ChangeCard to Hidden fires Hide while Face is still
        // 1, which tells the animator which face has to go. For a visible face the number is set
        // before its trigger fires.
        if (to != FormState.Hidden)
            StatesAnimatorController.Set(shownFace, (int)to);
        StatesAnimatorController.Fire(to switch
        {
            FormState.ChangeCard => changeTrigger,
            FormState.CardDescription => descriptionTrigger,
            _ => hideTrigger,
        });
    }
}
