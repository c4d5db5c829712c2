/*
 * Draws a shared lobby window from one description and reports what is pressed in it.
 * SetupForInvariantContent stores the description, forgets the open tab and radio button, and
 * redraws the buttons; the screen then sets TabIndex, which marks the tab, brings its radio
 * buttons and raises the change event. A click runs the other way: the handler raises the click
 * event, then calls the callback of the matching setup, but opens no tab itself. Buttons and
 * setups are matched by place alone, so both sides must keep the same order.
 */
using Vantorel.Engine;
using ActionValue = Vorrak.UWData.ActionButtonSetup.ValueType;

namespace Vorrak;

/// <summary>
/// The window that most screens of the lobby share: title, way out, tabs, radio buttons, and at the foot what it is for. It shows what a screen's
/// <see cref="UWData"/> says and the widgets of that screen, and never knows which screen it is. <see cref="ToolBase.HasWindow{T}"/> opens it.
/// </summary>
public sealed class UIFormUniversal : UIForm
{
    /// <summary>Of tabs and action buttons together.</summary>
    public const int MAX_BOTTOM_BUTTONS_COUNT = 5;

    // How the rows of the screens' lists appear.
    public const float ITEMS_APPEARANCE_START_ANIMATIONS_DELAY = 0.01f;
    public const float ITEMS_APPEARANCE_ANIMATIONS_INTERVAL = 0.01f;
    public const float SHOP_ITEMS_APPEARANCE_ANIMATIONS_INTERVAL = 0.017f;

    const float FormOpenedEventDelay = 0.1f;

    /// <summary>Carries whether the window must go without motion.</summary>
    public readonly UIAction<bool> CloseEvent = new();
    public readonly UIAction BackButtonClickedEvent = new();
    public readonly UIAction<int> TabButtonClickedEvent = new();
    /// <summary>
    /// Raised by the TabIndex setter when the value really changes, whereas the click event comes
    /// with each press, whether or not the screen then opens the tab.
    /// </summary>
    public readonly UIAction<int> TabChangedEvent = new();
    public readonly UIAction<int> RadioButtonClickedEvent = new();
    public readonly UIAction<int> RadioButtonChangedEvent = new();
    /// <summary>
    /// Carries the button's meaning, read back from its ContentString; the setup's own callback
    /// gets its place instead.
    /// </summary>
    public readonly UIAction<ActionValue> ActionButtonClickedEvent = new();
    public readonly UIAction<bool> OnFormCanvasEnableChangedEvent = new();

    /// <summary>A moment after the window has arrived: whoever fills it now disturbs no motion.</summary>
    public readonly UIAction FormOpenedEvent = new();

    // In the order of the screen. There are never more buttons than these.
    public UISelectableItem[] ActionButtons = [];
    /// <summary>
    /// The place in this array is the index handed to events and callbacks, and the one under which
    /// the setup is looked up in Data.
    /// </summary>
    public UISelectableItem[] TabButtons = [];
    public UISelectableItem[] RadioButtons = [];
    public UISelectableItem BackButton = null!;
    public SceneObject CloseButton = null!;

    public WzText TitleText = null!;
    public SceneObject TabButtonsGroup = null!;
    public SceneObject RadioButtonsGroup = null!;
    public SceneObject NeonBorder = null!;

    public SnugWindow Snug = null!;

    /// <summary>Shows what the screen is waiting for, or that there is nothing.</summary>
    public UIPane Pane = null!;
    public SceneObject InvariantContentHolder = null!;

    public string ActionButtonGreenStyleImageId = "";
    public string ActionButtonRedStyleImageId = "";
    public WzFontStyle ActionButtonGreenTextStyle = null!;
    public WzFontStyle ActionButtonRedTextStyle = null!;
    public string ButtonNormalStyleImageId = "";
    public string ButtonSelectedStyleImageId = "";
    public WzFontStyle ButtonNormalTextStyle = null!;
    public WzFontStyle ButtonSelectedTextStyle = null!;
    public float DefaultRadioButtonWidth = 112;
    public float DefaultTabButtonWidth = 96;

    /// <summary>
    /// -1 stands for none. Setup writes this field and the next directly, so that clearing them
    /// raises no change event.
    /// </summary>
    int tabIndex = -1;
    int radioButtonIndex = -1;

    /// <summary>The description that was applied last, the very object.</summary>
    public UWData? Data { get; private set; }

    /// <summary>The widgets of the screens that have used the window.</summary>
    public InvariantContents Contents => field ??= new InvariantContents(InvariantContentHolder);

    /// <summary>The open tab; none after a setup, until the screen opens one.</summary>
    public int TabIndex
    {
        get => tabIndex;
        set
        {
            // Opening the open tab again does nothing, no event included. After a setup the index
            // is -1, so even tab 0 counts as a change.
            if (tabIndex == value)
                return;
            tabIndex = value;
            // A tab without a setup counts as usable; one that is Disabled or not Interactable
            // stays unpressable even when another tab is chosen. An index outside the array marks
            // no tab.
            for (var i = 0; i < TabButtons.Length; i++)
                ShowChosen(TabButtons[i], i == value, Data?.GetTabButtonSetupByIndex(i) is not { } tab || tab is { Interactable: true, Disabled: false });
            // Comes before the event, so that listeners find the radio buttons of the new tab
            // already in place.
            ShowRadioButtonsOfTab();
            InvokeUIAction(TabChangedEvent, value);
        }
    }

    public int RadioButtonIndex
    {
        get => radioButtonIndex;
        set
        {
            if (radioButtonIndex == value)
                return;
            radioButtonIndex = value;
            // In toggle mode the index is only remembered: each button shows its own state, so
            // nothing is redrawn and no change event is raised.
            if (Data is { RadioButtonsInToggleMode: true })
                return;
            for (var i = 0; i < RadioButtons.Length; i++)
                ShowChosen(RadioButtons[i], i == value);
            InvokeUIAction(RadioButtonChangedEvent, value);
        }
    }

    /// <summary>Puts the window into the shape that a screen wants. No tab is open then.</summary>
    public void SetupForInvariantContent(UWData? data)
    {
        // Must come first: ShowRadioButtons reads the toggle mode from Data, not from its
        // argument.
        Data = data;
        DisableAllLogicalGroups();
        // Before the buttons are drawn, since ShowRadioButtons marks whichever one has this index;
        // an old index would leave a button chosen in the new screen.
        tabIndex = radioButtonIndex = -1;
        NeonBorder.Active = data is { ShowNeonBorder: true };
        // Without data neither pattern matches, so both ways out are hidden, just as with None.
        CloseButton.Active = data is { CloseBackButton: UWData.ButtonCloseBackActivity.Close };
        BackButton.SetActive(data is { CloseBackButton: UWData.ButtonCloseBackActivity.Back });
        // A description without a title leaves the former one standing, so a screen with a
        // changing title has to call SetFormTitle itself.
        if (data?.Title != null)
            SetFormTitle(data.Title.Text);
        ShowActionButtons(data?.ActionButtons ?? []);
        ShowRadioButtons(data?.RadioButtons ?? []);
        ShowTabButtons(data?.TabButtons ?? [], data?.ActionButtons?.Count ?? 0);
        // Last, because it reads whether the tabs and the cross were just switched on. A window
        // with tabs, or without a cross, keeps its upper edge; one with a cross and no tabs is
        // centred.
        Snug.Begin(hangs: TabButtonsGroup.Active || !CloseButton.Active, isTall: data is { IsTall: true });
    }

    public void SetFormTitle(string title) => TitleText.text = title;

    public void ShowHideLoadingText(bool show)
    {
        if (show)
            Pane.ShowWaiting();
        else
            Pane.ShowFull();
    }

    public void ShowNoDataMessage() => Pane.ShowEmpty(GlobalConstants.DialogStrings.NoData);

    /// <summary>Gives a tab another description.</summary>
    /// <param name="index">A negative one means the tab that has this very description.</param>
    public void SetupTabButton(UWData.TabButtonSetup setup, int index = -1)
    {
        // Finds the setup by identity, so a freshly made copy is not found and the call ends
        // without effect. Pass the index to replace a description by a new object.
        if (index < 0)
            index = Data?.TabButtons?.IndexOf(setup) ?? -1;
        if (index < 0 || index >= TabButtons.Length)
            return;
        ShowTabButton(TabButtons[index], setup);
        // Has to happen before the radio buttons are redrawn below, because they are taken from
        // Data. It changes the screen's own list, not a copy.
        if (index < Data?.TabButtons?.Count)
            Data.TabButtons[index] = setup;
        // ShowTabButton always draws a tab as not chosen, so the open one is marked again.
        // TabChangedEvent is not raised, as the index stays the same.
        if (index == tabIndex)
        {
            ShowChosen(TabButtons[index], true);
            ShowRadioButtonsOfTab();
        }
    }

    // Its buttons, and what stands on them; null for what there is not

    public UISelectableItem? GetTabButton(int index) => TabButtons.ElementAtOrDefault(index);

    public UISelectableItem? GetRadioButton(int index) => RadioButtons.ElementAtOrDefault(index);

    [Given] public WzText? GetTabButtonTextCounter(int index) => GetTabButton(index)?.TargetText;

    [Given] public WzText? GetRadioButtonTextCounter(int index) => GetRadioButton(index)?.TargetText;

    public WzText? GetTabButtonRightTopTextCounter(int index) => CounterOf(GetTabButton(index));

    public WzText? GetTabButtonRightTopTextCounter(string tabName) => CounterOf(TabNamed(tabName));

    public WzText? GetRadioButtonRightTopTextCounter(int index) => CounterOf(GetRadioButton(index));

    public Image? GetTabButtonLeftTopSmallImage(string tabName) => TabNamed(tabName)?.LeftTopSmallImage;

    public UISelectableItem? GetActionButton(ActionValue value) => Array.Find(ActionButtons, button => ValueOf(button) == value);

    [Given]
    public void ControlGrayScaleForActionsButtons(bool gray, params ReadOnlySpan<ActionValue> values)
    {
        // Values for which no button is found are passed over.
        foreach (var value in values)
            GetActionButton(value)?.SetGrayScale(gray);
    }

    /// <summary>Closes the window as a click on its cross does.</summary>
    [Given] public void InvokeCloseEvent(bool instantly) => InvokeUIAction(CloseEvent, instantly);

    // Called by the buttons

    public void OnTabButtonClickEventHandler(UISelectableItem sender)
    {
        var index = Array.IndexOf(TabButtons, sender);
        InvokeUIAction(TabButtonClickedEvent, index);
        // Looked up only after the event has been raised. A sender that is not among the tabs
        // gives -1, for which there is no setup and so no callback.
        Data?.GetTabButtonSetupByIndex(index)?.ClickedCallback?.Invoke(this, index);
    }

    public void OnActionButtonClickEventHandler(UISelectableItem sender)
    {
        var index = Array.IndexOf(ActionButtons, sender);
        InvokeUIAction(ActionButtonClickedEvent, ValueOf(sender));
        Data?.GetActionButtonSetupByIndex(index)?.ClickedCallback?.Invoke(this, index);
    }

    public void OnRadioButtonClickEventHandler(UISelectableItem sender)
    {
        var index = Array.IndexOf(RadioButtons, sender);
        InvokeUIAction(RadioButtonClickedEvent, index);
        // Buttons of the whole window come first; only if there is none in this place is the open
        // tab asked. With tab 2 open, its first radio button calls back with 2 and 0, while a
        // button of the whole window reports -1 as its tab.
        if (Data?.GetRadioButtonOutOfTabSetup(index) is not { } setup)
        {
            Data?.GetRadioButtonSetupByIndex(tabIndex, index)?.ClickedCallback?.Invoke(this, tabIndex, index);
            return;
        }
        // Without a ToggleCallback the button does not flip, but its ClickedCallback still runs.
        if (Data.RadioButtonsInToggleMode && setup.ToggleCallback != null)
        {
            // Flipped before the callback, which therefore gets the new state: a button that was
            // off reports true.
            ShowToggled(sender, !sender.ContentBoolean);
            setup.ToggleCallback(this, sender.ContentBoolean);
        }
        setup.ClickedCallback?.Invoke(this, -1, index);
    }

    public override void OnFormCanvasEnableChanged(bool enable)
    {
        base.OnFormCanvasEnableChanged(enable);
        InvokeUIAction(OnFormCanvasEnableChangedEvent, enable);
    }

    public override void AfterFormOpened()
    {
        base.AfterFormOpened();
        wzTimer.Wait(FormOpenedEventDelay, () =>
        {
            // The window may be gone before the delay is over.
            if (this.Alive())
                InvokeUIAction(FormOpenedEvent);
        });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Contents.DetachAll();
    }

    UISelectableItem? TabNamed(string name) => Array.Find(TabButtons, tab => tab.Name == name);

    static WzText? CounterOf(UISelectableItem? button) => button?.ContentComponent?.Object.Get<WzText>();

    /// <summary>
    /// Reads back the name that ShowActionButtons wrote into the button; text that names no value
    /// gives None.
    /// </summary>
    static ActionValue ValueOf(UISelectableItem button) =>
        EnumUtils.TryParse<ActionValue>(button.ContentString ?? "", out var value) ? value : ActionValue.None;

    void ShowActionButtons(List<UWData.ActionButtonSetup> setups)
    {
        // Runs over the buttons, not the setups: surplus buttons are hidden, surplus setups are
        // not shown.
        for (var i = 0; i < ActionButtons.Length; i++)
        {
            var (button, setup) = (ActionButtons[i], setups.ElementAtOrDefault(i));
            button.SetActive(setup != null);
            button.ContentString = setup?.Value.ToString() ?? "";
            button.Sound = setup?.Sound ?? SoundTags.Button;
            if (setup == null)
                continue;
            var red = setup.Style == UWData.ActionButtonSetup.ColorStyle.Red;
            button.SetSpriteToTargetGraphics(red ? ActionButtonRedStyleImageId : ActionButtonGreenStyleImageId);
            button.EnabledTargetTextStyle = red ? ActionButtonRedTextStyle : ActionButtonGreenTextStyle;
            button.UpdateTextStyle();
            button.Text = setup.GetText();
        }
    }

    // Where there is no room for all, the action buttons have theirs first.
    void ShowTabButtons(List<UWData.TabButtonSetup> setups, int actions)
    {
        // With 2 action buttons and 4 tabs, 5 - 2 leaves room for 3 tabs, provided there are that
        // many buttons. The inner Max keeps the count at 0 if there are more than 5 actions; the
        // whole group is hidden then.
        var shown = Math.Min(TabButtons.Length, Math.Max(0, Math.Min(setups.Count, MAX_BOTTOM_BUTTONS_COUNT - actions)));
        TabButtonsGroup.Active = shown > 0;
        for (var i = 0; i < TabButtons.Length; i++)
        {
            TabButtons[i].SetActive(i < shown);
            if (i < shown)
                ShowTabButton(TabButtons[i], setups[i]);
        }
    }

    void ShowTabButton(UISelectableItem button, UWData.TabButtonSetup setup)
    {
        button.SetActive(true);
        // A tab without a width of its own starts from the default and may grow; one with a width
        // keeps exactly that.
        SetWidth(button, setup.ButtonWidth, DefaultTabButtonWidth, fillsRow: setup.ButtonWidth == null);
        ShowCounter(button, setup.RightTopCounterValue is "0" ? null : setup.RightTopCounterValue, setup.RightTopCounterValueStyle);
        var picture = button.ContentObject?.Get<Image>();
        // The picture appears only if an id is given and setting it succeeds. For a button without
        // a picture the right side is not evaluated at all.
        picture?.Object.Active = !string.IsNullOrEmpty(setup.ImageId)
            && FormUtility.SetImageFromAtlas(picture, setup.ImageId, resizeTargetByNativeSize: true);
        button.Name = setup.TabName;
        button.Text = setup.Text ?? "";
        button.Sound = setup.Sound;
        // Drawn as not chosen whatever tab is open; marking the open one is left to the callers.
        ShowChosen(button, false, setup is { Interactable: true, Disabled: false });
        button.SetGrayScale(setup.GrayScale || setup.Disabled);
    }

    void ShowRadioButtonsOfTab()
    {
        // Where the whole window has radio buttons, a change of tab leaves them untouched, and
        // with them what the player has toggled. An empty list counts as none. With no tab open
        // the fallback is empty too, which hides the group.
        if (Data?.RadioButtons is not [_, ..])
            ShowRadioButtons(Data?.GetTabButtonSetupByIndex(tabIndex)?.RadioButtons ?? []);
    }

    void ShowRadioButtons(List<UWData.RadioButtonSetup> setups)
    {
        RadioButtonsGroup.Active = setups.Count > 0;
        for (var i = 0; i < RadioButtons.Length; i++)
        {
            var (button, setup) = (RadioButtons[i], setups.ElementAtOrDefault(i));
            button.SetActive(setup != null);
            button.Text = setup?.Text ?? "";
            button.Sound = setup?.Sound ?? SoundTags.Button;
            ShowCounter(button, setup?.RightTopCounterValue);
            SetWidth(button, setup?.ButtonWidth, DefaultRadioButtonWidth, fillsRow: false);
            // Each redraw in toggle mode goes back to the setup's Toggled, not to what was last
            // clicked. Otherwise the chosen index carries over from tab to tab.
            if (Data is { RadioButtonsInToggleMode: true })
                ShowToggled(button, setup is { Toggled: true });
            else
                ShowChosen(button, i == radioButtonIndex);
        }
    }

    void ShowToggled(UISelectableItem button, bool on)
    {
        button.ContentBoolean = on;
        ShowChosen(button, on);
        // After ShowChosen, which locks a chosen button; one that is on must stay pressable to be
        // switched off.
        button.interactable = true;
    }

    // What is chosen can't be pressed again.
    void ShowChosen(UISelectableItem button, bool chosen, bool usable = true)
    {
        button.SetSpriteToTargetGraphics(chosen ? ButtonSelectedStyleImageId : ButtonNormalStyleImageId);
        // Both styles are set alike because the chosen button is not interactable and would
        // otherwise take the look of a disabled one.
        button.EnabledTargetTextStyle = button.DisabledTargetTextStyle = chosen ? ButtonSelectedTextStyle : ButtonNormalTextStyle;
        button.interactable = usable && !chosen;
    }

    static void ShowCounter(UISelectableItem button, string? value, WzFontStyle? style = null)
    {
        if (CounterOf(button) is not { } counter)
            return;
        var shown = !string.IsNullOrEmpty(value);
        // Switches the badge around the text, not just the text. Only null or empty hides it here;
        // tabs turn "0" into null before they call.
        counter.Object.GetAbove<UIEventCounter>()?.Object.Active = shown;
        counter.text = value ?? "";
        // Without a style the counter keeps the one it had.
        if (shown && style != null)
            counter.WzFontStyle = style;
    }

    static void SetWidth(UISelectableItem button, float? width, float otherwise, bool fillsRow)
    {
        if (button.HolderToControlActivity?.Get<UIRect>() is not { } place)
            return;
        place.SetSize(0, width ?? otherwise);
        place.Grow = fillsRow ? 1 : 0;
    }
}
