/*
 * Draws one crate from its code and its slot's open mode, and plays the stirring that the form
 * asks for. Refresh sets icon, glow, lock, text and signs together. Select keeps the caller's
 * callback until the clip ends, the widget is disabled, or at once if the animator doesn't work;
 * all three ways go through InvokeSelectionCompletedHandler, so the caller's chain goes on. Clicks
 * leave through a static event, the end of the countdown through one of the widget's own.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>One crate on its winch: what it is, and when it is up.</summary>
[Awaits(nameof(SelectionCompleted))]
public sealed class UIFrontMonitorHarvesterWidget : UIBase
{
    public const string NormalState = "Normal", SelectState = "Select";

    static readonly int Normal = Animator.Id(NormalState), Selected = Animator.Id(SelectState);

    /// <summary>Crates that look like another one from here.</summary>
    static readonly Dictionary<string, string> SharedIcons = new()
    {
        ["harvester_4"] = "harvester_6",
        ["harvester_5"] = "harvester_6",
        ["harvester_9"] = "harvester_6",
    };

    /// <summary>
    /// Set only between Select and its completion; null means that nobody waits.
    /// </summary>
    Action? selectionCompleted;

    /// <summary>Carries this widget, once its crate is up.</summary>
    public readonly UIAction<UIFrontMonitorHarvesterWidget> OnTimeBecameInThePastEvent = new();

    public CockpitUIGlitchImage Icon = null!;
    public WzText Info = null!;
    public Image GlowBackground = null!, IconLock = null!, IconLight = null!;
    public Sprite DefaultGlowSprite = null!, InProgressGlowSprite = null!, UnlockedGlowSprite = null!;
    public Animator SelectionController = null!;
    public CrateSigns Signs = null!;

    /// <summary>
    /// One event for all widgets, so a listener subscribes once and tells them apart by the
    /// argument.
    /// </summary>
    public static readonly UIAction<UIFrontMonitorHarvesterWidget> OnHarvesterClickedEvent = new();

    /// <summary>What crate it is; 0 for none.</summary>
    public int Code { get; private set; }

    /// <summary>On which winch it hangs.</summary>
    public string PackId { get; private set; } = "";

    /// <summary>
    /// Code and slot are stored first because ReadyAt and HaulingTime read them further down. An
    /// empty slot stops after that and keeps its old picture and text; UpdateForm has already made
    /// the widget inactive.
    /// </summary>
    public void Refresh(int code, string packId)
    {
        (Code, PackId) = (code, packId);
        if (code <= 0)
            return;
        var icon = Packs.Instance.GetHarvesterCode(code);
        FormUtility.SetImageFromAtlas(Icon, SharedIcons.GetValueOrDefault(icon, icon));
        var mode = Packs.Instance.GetPackOpenMode(packId);
        GlowBackground.Sprite = mode switch
        {
            PackOpenModeType.OpenNow => InProgressGlowSprite,
            PackOpenModeType.OpenUnlocked => UnlockedGlowSprite,
            _ => DefaultGlowSprite,
        };
        IconLock.Object.Active = mode is not (PackOpenModeType.OpenNow or PackOpenModeType.OpenUnlocked);
        IconLight.Object.Active = mode == PackOpenModeType.OpenNow;
        // A crate not yet begun shows how long hauling takes. If that time is 0 the text is null,
        // and what stood there stays.
        if (InfoText(mode) is { } text)
            Info.text = text;
        switch (mode)
        {
            case PackOpenModeType.OpenNow: Signs.ShowOnItsWay(ReadyAt, HaulingTime); break;
            case PackOpenModeType.OpenUnlocked: Signs.ShowReady(); break;
            default: Signs.ShowWaiting(); break;
        }
    }

    /// <summary>
    /// A second call before the first has completed replaces its callback, which is then never
    /// called.
    /// </summary>
    public void Select(Action completed)
    {
        selectionCompleted = completed;
        if (SelectionController.Works)
            SelectionController.Fire(Selected);
        else
            InvokeSelectionCompletedHandler();
    }

    public void Deselect()
    {
        if (SelectionController.Works)
            SelectionController.Fire(Normal);
    }

    /// <summary>Called by the clip at its end.</summary>
    public void SelectionCompleted()
    {
        // Back to the normal state first, since the callback may start the next crate at once.
        Deselect();
        InvokeSelectionCompletedHandler();
    }

    public void InvokeSelectionCompletedHandler()
    {
        // The field is cleared before the call, so that a callback may start a new selection here
        // without losing it. It also makes a second completion harmless: when the widget is
        // disabled after its clip has ended, nothing is called again.
        var completed = selectionCompleted;
        selectionCompleted = null;
        completed?.Invoke();
    }

    public void ShowOrHideByGlitch(bool isShow, bool instantly)
    {
        if (isShow)
            Icon.Show(instantly);
        else
            Icon.Hide(instantly);
    }

    public void OnClick() => InvokeUIAction(OnHarvesterClickedEvent, this);

    protected override void OnCreated()
    {
        CrateTimes.CountIn(Info);
        Info.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(OnTimeBecameInThePastEvent, this));
    }

    // Whoever waits for it goes on to the next one.
    protected override void OnDisabled() => InvokeSelectionCompletedHandler();

    static Config Config => RulesContext.Client.Config;

    /// <summary>
    /// Looked up by slot, not by crate code, since the time belongs to the crate that hangs there.
    /// </summary>
    int ReadyAt => LibModel.Instance.Ours.Crate(PackId).At;

    /// <summary>
    /// The time is listed under the base pack's code, so the crate's own code is translated first.
    /// It is 0 when the configuration has no entry.
    /// </summary>
    int HaulingTime => Config.GetVorrakPack($"{Config.GetBasePackCode(Code)}")?.Get("TimeToOpen", 0) ?? 0;

    // Null leaves what stands there.
    string? InfoText(PackOpenModeType mode) => mode switch
    {
        PackOpenModeType.OpenNow => CrateTimes.Until(ReadyAt),
        PackOpenModeType.OpenUnlocked => GlobalConstants.FormPackInfoConstants.OpenAction,
        _ => HaulingTime > 0 ? CrateTimes.Lasting(HaulingTime) : null,
    };
}
