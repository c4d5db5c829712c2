using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Lets players show each other in a battle how they feel. What the player picks appears over the own main tower, what the other one sends over that
/// one's. After the battle the same form stands beside the plates of the result.
/// </summary>
public sealed class UIFormEmoticons : UIForm
{
    const float PlayerScale = 0.75f;
    const float SpectatorScale = 0.5f;

    /// <summary>Seconds that the button keeps showing a speed, however fast that changes.</summary>
    const double CONTROL_SPEED_COOLDOWN = 0.5;

    static readonly int ShowTrigger = Animator.Id("Show"), HideTrigger = Animator.Id("Hide"), HiddenTrigger = Animator.Id("Hidden");

    int? currentSpeed;
    double speedShownAt = double.MaxValue;
    bool isSending;
    bool locked;
    bool shown;
    bool isBesideResult;

    /// <summary>The player has picked one; its value.</summary>
    public readonly UIAction EmoticonClickedEvent = new();

    /// <summary>The picker is open.</summary>
    public static bool Shown { get; private set; }

    /// <summary>Nothing that others send is shown, until the program ends.</summary>
    public static bool Muted { get; private set; }

    /// <summary>The button and the picker. Who plays against a bot has nobody to send anything to.</summary>
    public SceneObject SendEmoticonsGroup = null!;

    public List<UIEmoticonBaseWidget> EmoticonItems = [];
    public UISelectableItem PopupButton = null!;

    /// <summary>Gives way to the speed of a replay that hurries.</summary>
    public SceneObject PopupIcon = null!;

    /// <summary>Behind the open picker: a click beside it closes it.</summary>
    public UITrigger FormBackTrigger = null!;

    /// <summary>The places of button and picker in a battle, and those that they take beside the result.</summary>
    public BattlePlace PopupGroup = null!, PickerGroup = null!;
    public UIRect PopupSettings = null!, EmoticonsHolderSettings = null!;

    public CanvasGroup EmoticonsCanvasGroup = null!;
    public Animator EmoticonsAppearanceController = null!;
    public UISelectableItem MuteButton = null!;
    public Image MuteOnImage = null!, MuteOffImage = null!;

    /// <summary>Where emoticons appear: what is sent, what a player sends us, and what spectators of both squads send.</summary>
    public UIRect SelectedEmoticonHolder = null!, ReceivedEmoticonHolder = null!, OurSquadEmoticonHolder = null!, OpponentSquadEmoticonHolder = null!;

    /// <summary>From a tower to what is shown beside it, for faces and for words.</summary>
    public Vector2 ReceivedEmoticonOffset, ReceivedMessageEmoticonOffset, SelectedEmoticonOffset, SelectedMessageEmoticonOffset;

    public bool EmoticonsIsShown => shown;

    /// <summary>Nothing can be picked or opened.</summary>
    public bool Locked
    {
        get => locked;
        set
        {
            locked = value;
            ShowUsable();
            EmoticonItems.ForEach(item => item.Button.interactable = !value);
        }
    }

    // What the player does

    public void EmoticonsPopupClicked()
    {
        if (!Locked && !isSending)
            Open(!shown);
    }

    public void EmoticonClicked(UISelectableItem sender)
    {
        if (Locked || !shown || sender.Object.GetAbove<UIEmoticonBaseWidget>() is not { } item)
            return;
        Open(false);
        SetSending(true);
        Show(item, SelectedEmoticonHolder, PlayerScale, our: true, sender: null, (copy, done) => copy.ShowEmoticonToSend(done), () => SetSending(false));
        Place(SelectedEmoticonHolder, our: true, item is UIEmoticonWidget ? SelectedEmoticonOffset : SelectedMessageEmoticonOffset);
        WzAudioManager.get.PlaySound2D(item.SoundName);
        InvokeUIAction(EmoticonClickedEvent, new UIEventArgsWithObj(this, item.Emoticon));
    }

    public void MuteClicked()
    {
        Muted = !Muted;
        ShowMuted();
    }

    // What screens do

    public void HideEmoticons() => Open(false);

    [Given]
    public void HideInstantly()
    {
        if (Locked)
            return;
        Open(false);
        EmoticonsAppearanceController.ClearTrigger(HideTrigger);
        EmoticonsAppearanceController.Fire(HiddenTrigger);
    }

    public void ShowHidePopup(bool active) => PopupButton.SetActive(active);

    /// <summary>Replays show on the button how fast they go, and nothing can be sent while they hurry.</summary>
    public void ControlPopupByReplaySpeed(int speed)
    {
        if (speed == currentSpeed || isSending)
            return;
        speedShownAt = Math.Min(speedShownAt, Clock.RealNow + (currentSpeed == null ? 0 : CONTROL_SPEED_COOLDOWN));
        currentSpeed = speed;
    }

    /// <summary>A player has sent one. While another is still to be seen it is dropped.</summary>
    /// <param name="our">Over our own tower.</param>
    public void ShowEmoticon(Emotions emoticon, string? from, int squadId, Action? completedCallback, bool our)
    {
        // Beside the result each plate has its own place, which only a spectator sees both players use.
        var holder = isBesideResult && our ? SelectedEmoticonHolder : ReceivedEmoticonHolder;
        if (Receive(emoticon, holder, PlayerScale, our, mirrored: false, sender: null, completedCallback) is { } item)
            Place(ReceivedEmoticonHolder, our, item is UIEmoticonWidget ? ReceivedEmoticonOffset : ReceivedMessageEmoticonOffset);
    }

    /// <summary>Somebody who watches has sent one.</summary>
    public void ShowSpectatorEmoticon(Emotions emoticon, string? from, int squadId, Action? completedCallback)
    {
        var our = LibModel.Instance.Squad.squadId == squadId;
        Receive(emoticon, our ? OurSquadEmoticonHolder : OpponentSquadEmoticonHolder, SpectatorScale, our, mirrored: !our, from, completedCallback);
    }

    /// <summary>Whether a touch of the arena belongs to the form.</summary>
    public bool HitIsInsideVisibleFormElements(Vector3 hit)
    {
        var point = VorrakCamera.get.GetActiveCamera().ToScreen(hit).AsVector2();
        return shown || IsOn(PopupButton) || IsOn(MuteButton);

        bool IsOn(UISelectableItem button) => button.Works && button.rectTransform.Contains(point);
    }

    /// <summary>From now on emoticons appear where <see cref="SetupEmoticonsHolder"/> says.</summary>
    public void SetupFormForBattleResultMode()
    {
        isBesideResult = true;
        (PopupGroup.Always, PickerGroup.Always) = (PopupSettings, EmoticonsHolderSettings);
        Open(false);
    }

    /// <summary>Two points in the world of the interface.</summary>
    public void SetupEmoticonsHolder(Vector3 opponentPlayerMarker, Vector3 ourPlayerMarker) =>
        (ReceivedEmoticonHolder.Object.Position, SelectedEmoticonHolder.Object.Position) = (opponentPlayerMarker, ourPlayerMarker);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowMuted();
        ShowOpen();
    }

    protected override void OnLateFrame()
    {
        if (Clock.RealNow < speedShownAt || !PopupButton.Works)
            return;
        speedShownAt = double.MaxValue;
        // At the usual speed the button has its picture, and no need of words.
        PopupIcon.Active = !IsHurried;
        PopupButton.Text = IsHurried ? string.Format(GlobalConstants.FormEmoticonsConstants.XSpeedFormat, currentSpeed) : "";
        ShowUsable();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Shown = false;
    }

    bool IsHurried => currentSpeed is not (null or 1);

    void Open(bool open)
    {
        if (shown == open)
            return;
        Shown = shown = open;
        ShowOpen();
        if (EmoticonsAppearanceController.Works)
            EmoticonsAppearanceController.Fire(open ? ShowTrigger : HideTrigger);
    }

    void ShowOpen()
    {
        EmoticonsCanvasGroup.BlocksPointer = EmoticonsCanvasGroup.Interactable = FormBackTrigger.Object.Active = shown;
        EmoticonsCanvasGroup.Object.Get<UINavigationCullParent>()?.Enabled = shown;
        MuteButton.SetActive(shown);
    }

    void SetSending(bool sending)
    {
        isSending = sending;
        if (PopupButton.Alive())
            ShowUsable();
    }

    void ShowUsable() => PopupButton.interactable = !Locked && !isSending && !IsHurried;

    void ShowMuted() => (MuteOnImage.Object.Active, MuteOffImage.Object.Active) = (!Muted, Muted);

    UIEmoticonBaseWidget? Receive(Emotions emoticon, UIRect holder, float scale, bool our, bool mirrored, string? sender, Action? completed)
    {
        var item = EmoticonItems.Find(one => one.Emoticon == emoticon);
        if (Muted || item == null || holder.Object.Children.Count > 0 || App.get.VorrakMapView == null)
        {
            completed?.Invoke();
            return null;
        }
        WzAudioManager.get.PlaySound2D(item.ReceivedSoundName);
        Show(item, holder, scale, our, sender, (copy, done) => copy.ShowReceivedEmoticon(mirrored, done), completed);
        return item;
    }

    // The entry stays in the picker; a copy of it is seen.
    static void Show(UIEmoticonBaseWidget item, UIRect holder, float scale, bool our, string? sender, Action<UIEmoticonBaseWidget, Action> play,
        Action? completed)
    {
        var copy = item.Object.Copy(holder.Object).Get<UIEmoticonBaseWidget>()!;
        copy.PlaceIn(holder, scale);
        copy.Dress(our, sender);
        play(copy, () =>
        {
            if (copy.Alive())
            {
                copy.Object.SetParent(null, keepWorld: false);
                copy.Object.Destroy();
            }
            completed?.Invoke();
        });
    }

    // Beside the main tower of its side.
    void Place(UIRect holder, bool our, Vector2 offset)
    {
        if (isBesideResult || App.get.VorrakMapView is not { } battle)
            return;
        var side = our ? battle.GetOurSide() : battle.GetOpponentSide();
        if (battle.AIInst.MainTowers.Find(tower => tower.Side == side) is not { } main)
            return;
        var seen = VorrakCamera.get.GetActiveCamera().ToScreen(MovingState.GetConvertedVectorFromInt2(main.DeployPos));
        if (rectTransform.ScreenToLocal(seen.AsVector2(), null, out var place))
            holder.AnchoredPosition = place + offset;
    }
}
