/*
 * Holds one choice of whose lines are shown and moves it on with each press. OnClick picks the
 * next mode, and the Mode setter then draws the icon, saves the number and tells
 * OnModeChangedEvent. OnCreated takes the saved number up again.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Chooses whose lines a chat shows: everybody's, those of one network's players, or nobody's. The choice outlives the program.</summary>
public sealed class UIXboxFilterButton : Component
{
    public const string XboxFilterModeKey = "xb_msgs_filter_mode";

    public UISelectableItem Target = null!;
    public Image TargetIcon = null!;
    public WzText Label = null!;
    public string AllIconId = "", XboxIconId = "", NobodyIconId = "";

    FilterMode _mode;

    /// <summary>Told by every button, for all chats.</summary>
    [Given] public static News<(UIXboxFilterButton Button, FilterMode Mode)> OnModeChangedEvent { get; } = new();

    public enum FilterMode
    {
        /// <summary>
        /// These numbers are what is saved, so renumbering would change the meaning of choices
        /// already stored.
        /// </summary>
        All = 0,
        Xbox = 1,
        Nobody = 2,
    }

    public FilterMode Mode
    {
        get => _mode;
        set
        {
            if (_mode == value)
                return;
            // The field comes first because ShowIcon reads it, and the news last, so that
            // listeners find the choice already saved.
            _mode = value;
            ShowIcon();
            PlayerPrefsManager.SetInt(XboxFilterModeKey, (int)value);
            PlayerPrefsManager.Save();
            OnModeChangedEvent.Tell((this, value));
        }
    }

    public string GetIconIdByMode(FilterMode mode) => mode switch
    {
        FilterMode.Nobody => NobodyIconId,
        FilterMode.Xbox => XboxIconId,
        _ => AllIconId,
    };

    /// <summary>Takes up the last choice.</summary>
    public void Initialize()
    {
        // Goes to the field and not through Mode, so loading neither saves again nor tells the
        // listeners.
        _mode = (FilterMode)PlayerPrefsManager.GetInt(XboxFilterModeKey);
        ShowIcon();
    }

    public void OnClick() => Mode = Mode switch
    {
        FilterMode.All => FilterMode.Xbox,
        FilterMode.Xbox => FilterMode.Nobody,
        FilterMode.Nobody => FilterMode.All,
        _ => Mode,
    };

    protected override void OnCreated() => Initialize();

    protected override void OnEnabled() => Label.text = GlobalConstants.DialogStrings.XblShowLabel;

    void ShowIcon() => FormUtility.SetImageFromAtlas(TargetIcon, GetIconIdByMode(_mode));
}
