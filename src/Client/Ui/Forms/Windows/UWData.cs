namespace Vorrak;

/// <summary>
/// What the window that most screens share looks like for one of them. A screen whose window never changes writes it into the template of its content,
/// see <see cref="UIWindowContent"/>; others make it by code.
/// </summary>
public class UWData
{
    /// <summary>Of a window whose title is always the same.</summary>
    public TextKey? Title;

    /// <summary>For the whole window. With these, those of the tabs are never shown.</summary>
    public List<RadioButtonSetup>? RadioButtons;

    public List<ActionButtonSetup>? ActionButtons;

    /// <summary>A tab's place in this list is its index.</summary>
    public List<TabButtonSetup>? TabButtons;

    /// <summary>Said by some screens; the window looks the same.</summary>
    [Given] public bool ExpandTabButtons;

    /// <summary>Each radio button is on or off by itself, not one of them alone.</summary>
    public bool RadioButtonsInToggleMode;

    public ButtonCloseBackActivity CloseBackButton;

    /// <summary>Lights run along its rim: the player's own papers and deeds, and wherever people meet.</summary>
    public bool ShowNeonBorder;

    /// <summary>It is as high as the screen, however little stands in it: a chat, where more is to come.</summary>
    public bool IsTall;

    /// <summary>Which button leads out of the window.</summary>
    public enum ButtonCloseBackActivity
    {
        Close = 0,
        Back = 1,
        None = 2,
    }

    public ActionButtonSetup? GetActionButtonSetupByIndex(int index) => At(ActionButtons, index);

    public TabButtonSetup? GetTabButtonSetupByIndex(int index) => At(TabButtons, index);

    [Given] public TabButtonSetup? GetTabButtonSetupByName(string tabName) => TabButtons?.Find(tab => tab.TabName == tabName);

    /// <summary>-1 when there is none of that name.</summary>
    public int GetTabIndex(string tabName) => TabButtons?.FindIndex(tab => tab.TabName == tabName) ?? -1;

    public RadioButtonSetup? GetRadioButtonSetupByIndex(int tabIndex, int rbIndex) => At(GetTabButtonSetupByIndex(tabIndex)?.RadioButtons, rbIndex);

    public RadioButtonSetup? GetRadioButtonOutOfTabSetup(int rbIndex) => At(RadioButtons, rbIndex);

    static T? At<T>(List<T>? list, int index) where T : class => index >= 0 && index < list?.Count ? list[index] : null;

    public sealed class TabButtonSetup
    {
        /// <summary>Whatever the screen wants to keep with the tab.</summary>
        public object? Tag;

        /// <summary>Names the button's object, so that it can be found.</summary>
        public string TabName = "";

        public ValueType Value = ValueType.None;

        /// <summary>A caption that is always the same; <see cref="Text"/> wins over it.</summary>
        public TextKey? Key;

        public string? Text { get => field ?? Key?.Text; set; }

        /// <summary>Without one the tab takes its part of the row.</summary>
        public float? ButtonWidth;

        public string? ImageId;
        public bool Interactable = true;
        public bool GrayScale;

        /// <summary>On the badge in the corner; nothing and "0" hide that.</summary>
        public string? RightTopCounterValue;

        public WzFontStyle? RightTopCounterValueStyle;
        public SoundTags Sound;

        /// <summary>Grey and not to be pressed, whatever else is said.</summary>
        public bool Disabled;

        /// <summary>Called with the tab's index after the event of the click. It is the screen that opens the tab.</summary>
        public Action<UIFormUniversal, int>? ClickedCallback { get; init; }

        /// <summary>Shown while the tab is open.</summary>
        public List<RadioButtonSetup>? RadioButtons;

        public enum ValueType
        {
            Top = 0,
            Achievements = 1,
            BattleLog = 2,
            Empty = 3,
            None = 4,
        }
    }

    public sealed class ActionButtonSetup
    {
        public object? Tag;
        public ValueType Value = ValueType.None;
        public ColorStyle Style;
        public SoundTags Sound;

        /// <summary>Called with the button's place after the event of the click.</summary>
        public Action<UIFormUniversal, int>? ClickedCallback { get; init; }

        public enum ValueType
        {
            Apply = 0,
            FightOffline = 1,
            Fight = 2,
            None = 3,
        }

        /// <summary>Green does what the window is for, red gives something up.</summary>
        public enum ColorStyle
        {
            Green = 0,
            Red = 1,
        }

        public string GetText() => Value switch
        {
            ValueType.Apply => GlobalConstants.FormUniversalConstants.ApplyButtonText,
            ValueType.FightOffline => GlobalConstants.FormUniversalConstants.FightOfflineButtonText,
            ValueType.Fight => GlobalConstants.FormUniversalConstants.FightButtonText,
            _ => "",
        };
    }

    public sealed class RadioButtonSetup
    {
        public object? Tag;
        public ValueType Value = ValueType.None;

        /// <summary>A caption that is always the same; <see cref="Text"/> wins over it.</summary>
        public TextKey? Key;

        public string? Text { get => field ?? Key?.Text; set; }
        public float? ButtonWidth;

        /// <summary>Called after the event of the click with the open tab, -1 for a button of the whole window, and the button's place.</summary>
        public Action<UIFormUniversal, int, int>? ClickedCallback { get; init; }

        // In toggle mode: whether it begins switched on, and who hears of each change.
        public bool Toggled;
        public Action<UIFormUniversal, bool>? ToggleCallback { get; init; }

        public SoundTags Sound;

        /// <summary>On the badge in the corner; "0" is shown.</summary>
        public string? RightTopCounterValue;

        public enum ValueType
        {
            TopPlayers = 0,
            TopSquads = 1,
            Empty = 2,
            None = 3,
        }
    }
}
