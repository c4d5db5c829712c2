/*
 * Decides which chat messages are let through, and lets the player change that with three buttons.
 * The choices live in PlayerPrefsManager and not in fields, so reading a property asks the store
 * anew. A click writes the next value through a property; Save stores it, redraws the marks and
 * raises ChangedEvent, and then the click handler reads the value back to announce it.
 * AllowedByChatFilters goes by the same stored values, so a list that is already shown has to be
 * filtered again after ChangedEvent.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vorrak;

/// <summary>Which lines of the squad's chat the player wants to see. It is remembered.</summary>
public sealed class ChatFilterButtons : UIBase
{
    // A slip of long ago; players' choices lie under it.
    const string Presets = "presets_friensly_battle_req_filter";
    const string Requests = "cards_req_filter", NoRequests = "no_requests_msgs_filter";

    public readonly UIAction ChangedEvent = new();

    public UISelectableItem Lines = null!, Askings = null!, Shows = null!;

    // They mark what is shown.
    public SceneObject NoRequestsMessagesSelection = null!, CardsRequestsSelection = null!, CardsPresetsFriendlyBattlesSelection = null!;

    /// <summary>Players' lines, without the server's notices.</summary>
    public SceneObject OnlyMessagesIndicator = null!;

    /// <summary>
    /// These numbers are what the store holds under NoRequests; renumbering them would change the
    /// meaning of choices already saved.
    /// </summary>
    public enum NoRequestMessagesFilterType
    {
        None = 0,
        OnlyPlayersMesages = 1,
        OtherMessages = 2,
    }

    public NoRequestMessagesFilterType NoRequestMessagesFilter
    {
        get => (NoRequestMessagesFilterType)PlayerPrefsManager.GetInt(NoRequests, (int)NoRequestMessagesFilterType.OtherMessages);
        set => Save(NoRequests, (int)value);
    }

    /// <summary>Decks, replays and friendly evenings.</summary>
    public bool CardsPresetsFrienslyBattleIsOn { get => IsOn(Presets); set => Save(Presets, value ? 1 : 0); }

    public bool CardsRequestsIsOn { get => IsOn(Requests); set => Save(Requests, value ? 1 : 0); }

    /// <summary>
    /// Players' lines pass with OnlyPlayersMesages as well as OtherMessages. A type not named here,
    /// such as a MessageToRoom notice, passes with OtherMessages only.
    /// </summary>
    public bool AllowedByChatFilters(SyncData.ChatMessage message) => message.type switch
    {
        ChatMessageMode.Message => ShowsLines,
        ChatMessageMode.DonateMessage => CardsRequestsIsOn,
        ChatMessageMode.ShareReplayMessage or ChatMessageMode.FriendlyBattleMessage or ChatMessageMode.CardsPreset => CardsPresetsFrienslyBattleIsOn,
        _ => NoRequestMessagesFilter == NoRequestMessagesFilterType.OtherMessages,
    };

    /// <summary>While an opponent is sought nobody can begin another battle, so there is nothing to choose about it.</summary>
    public void SetupForChatInScan() => Shows.SetUsable(false);

    // Called by the buttons

    public void OnMessagesFilterClicked()
    {
        // Goes round from 2 to 1 to 0 and back to 2: everything, players' lines only, neither. The
        // last arm also brings a stored number outside the enum back to 2.
        NoRequestMessagesFilter = NoRequestMessagesFilter switch
        {
            NoRequestMessagesFilterType.OtherMessages => NoRequestMessagesFilterType.OnlyPlayersMesages,
            NoRequestMessagesFilterType.OnlyPlayersMesages => NoRequestMessagesFilterType.None,
            _ => NoRequestMessagesFilterType.OtherMessages,
        };
        Say(NoRequestMessagesFilter switch
        {
            NoRequestMessagesFilterType.OtherMessages => Words.FilterShown,
            NoRequestMessagesFilterType.OnlyPlayersMesages => Words.FilterPeopleOnly,
            _ => Words.FilterHidden,
        }, Words.FilterTalk);
    }

    public void OnCardsRequestsFilterClicked()
    {
        CardsRequestsIsOn = !CardsRequestsIsOn;
        Say(CardsRequestsIsOn ? Words.FilterShown : Words.FilterHidden, Words.FilterAskings);
    }

    public void OnCardsPresetsFrienslyBattleFilterClicked()
    {
        CardsPresetsFrienslyBattleIsOn = !CardsPresetsFrienslyBattleIsOn;
        Say(CardsPresetsFrienslyBattleIsOn ? Words.FilterShown : Words.FilterHidden, Words.FilterEvenings);
    }

    protected override void OnEnabled() => ShowSelection();

    bool ShowsLines => NoRequestMessagesFilter is NoRequestMessagesFilterType.OnlyPlayersMesages or NoRequestMessagesFilterType.OtherMessages;

    // Lines that vanish would otherwise seem to be lost.
    static void Say(string what, string of) => App.get.ShowMessage(L10N.Format(what, [of]));

    /// <summary>
    /// A switch that was never touched counts as on, since 1 is the default.
    /// </summary>
    static bool IsOn(string key) => PlayerPrefsManager.GetInt(key, 1) == 1;

    /// <summary>
    /// The value must be stored before ChangedEvent is raised: listeners that ask
    /// AllowedByChatFilters would otherwise still filter by the old choice.
    /// </summary>
    void Save(string key, int value)
    {
        PlayerPrefsManager.SetInt(key, value);
        PlayerPrefsManager.Save();
        ShowSelection();
        InvokeUIAction(ChangedEvent);
    }

    void ShowSelection()
    {
        // Lit for both 1 and 2; OnlyMessagesIndicator is what tells the two apart.
        NoRequestsMessagesSelection.Active = ShowsLines;
        OnlyMessagesIndicator.Active = NoRequestMessagesFilter == NoRequestMessagesFilterType.OnlyPlayersMesages;
        CardsRequestsSelection.Active = CardsRequestsIsOn;
        CardsPresetsFriendlyBattlesSelection.Active = CardsPresetsFrienslyBattleIsOn;
    }
}
