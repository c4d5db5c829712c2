/*
 * Compares what squad members have sent with a snapshot in the preferences, and lists the
 * difference in a message box. SaveOnlineDonateInfo stores the totals with the requested card;
 * GetUsersDonatedInfoData subtracts them from the current totals, and gives the dictionary that
 * the constructor takes. Rows need both the box and the squad's data, so Fill is called from Setup
 * and from the loader's callback. End deletes the snapshot.
 */
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Tells a player who comes back who has sent him cards meanwhile.</summary>
public sealed class DonateInfoPlayersTool : ToolBase
{
    /// <summary>Among the names of senders, the card that was asked for.</summary>
    const string RequestedCardCodePrefsKey = "requested_card_code";

    /// <summary>What each had sent when the player left the Bridge.</summary>
    const string UsersDonatedFragmentsCountInfoPrefsKey = "donated_fragments_info";

    const int MENU_BUTTON_WIDTH = 220;

    readonly Dictionary<string, int> sent;
    readonly int card;
    /// <summary>
    /// Null until Setup has found the widget in the box, which is why Fill checks it.
    /// </summary>
    UIUsersDonateInfoContentWidget? list;

    /// <param name="data">How many each member has sent, and the card; see <see cref="GetUsersDonatedInfoData"/>.</param>
    public DonateInfoPlayersTool(MapView? view, Dictionary<string, int> data) : base(view)
    {
        // A copy, so that taking out the card's entry leaves the caller's dictionary whole. What
        // remains is senders only; without that entry the card is 0.
        sent = new(data);
        sent.Remove(RequestedCardCodePrefsKey, out card);
        HasForm<UIFormMessageBox>(Setup, modal: true);
    }

    static RulesContext Rules => RulesContext.Client;
    static SquadCache Squad => Rules.Model.Squad;

    /// <summary>What has been sent since the player left the Bridge; null when that is nothing.</summary>
    public static Dictionary<string, int>? GetUsersDonatedInfoData()
    {
        if (!Squad.IsInSquad || Rules.Onlines.GetOnline(Rules.User.userName) is not { } own)
            return null;
        var (card, donors) = (own.GetRequestedCardCode(), own.GetUsersUnitsCountDonatedInfo());
        // Counts can be compared only for the same card. With no card, no donors, no readable
        // snapshot or another card, the snapshot is dropped. Outside a squad or without an own
        // record it stays.
        if (card == 0 || donors is not { Count: > 0 } || ReadSnapshot() is not { } before || !card.Equals(before.GetValueOrDefault(RequestedCardCodePrefsKey)))
        {
            DeleteUsersDonatedFragmentsInfo();
            return null;
        }
        var news = new Dictionary<string, int> { [RequestedCardCodePrefsKey] = card };
        // With 2 in the snapshot and 5 now, the donor gets 3. One missing from the snapshot starts
        // at 0, and a difference of 0 or less is left out.
        foreach (var donor in donors.Keys.Where(name => name != RequestedCardCodePrefsKey))
            if (own.GetUserUnitsToDonated(donor) - (before.GetValueOrDefault(donor) as int? ?? 0) is > 0 and var count)
                news[donor] = count;
        // The card's own entry is there from the start, so a count of 1 means that no donor has
        // sent more.
        return news.Count > 1 ? news : null;
    }

    /// <summary>Remembers what has been sent so far. Called when the player leaves the Bridge, or the game.</summary>
    public static void SaveOnlineDonateInfo()
    {
        if (Rules.Config.Constants.players_donate_info_available == 0 || !Squad.IsInSquad || Rules.Onlines.GetOnline(Rules.User.userName) is not { } own)
            return;
        if (own.GetRequestedCardCode() is not (not 0 and var card))
        {
            DeleteUsersDonatedFragmentsInfo();
            return;
        }
        // Stores totals, not differences. Without donors only the card is written, so that later
        // gifts count from 0.
        PlayerPrefsManager.SetString(UsersDonatedFragmentsCountInfoPrefsKey,
            Json.Write(new JsonMap(own.GetUsersUnitsCountDonatedInfo() ?? []) { [RequestedCardCodePrefsKey] = card }));
        PlayerPrefsManager.Save();
    }

    public static void DeleteUsersDonatedFragmentsInfo()
    {
        PlayerPrefsManager.DeleteKey(UsersDonatedFragmentsCountInfoPrefsKey);
        PlayerPrefsManager.Save();
    }

    public override void Initialize() => Subscribe(SquadDataLoaderHelper.get.SquadInfoLoadedCallback, Fill);

    // Everything is told once.
    protected override void End() => DeleteUsersDonatedFragmentsInfo();

    void Setup(UIFormMessageBox box)
    {
        box.SetMessage(UIFormMessageBox.ButtonsSetup.Close, Words.UsersDonateInfoTitle, "");
        Subscribe(box.YesClickEvent, () => Destroy());
        Subscribe(box.CloseClickEvent, () => Destroy());
        Subscribe(box, UserDonateInfoWidget.OnInfoEvent, OpenMenu);
        box.MainLayout.Object.Active = false;
        list = box.Contents.Get<UIUsersDonateInfoContentWidget>();
        if (list == null)
            return;
        if (Squad.OurSquadInfo != null)
        {
            Fill();
            return;
        }
        list.State = UIUsersDonateInfoContentWidget.Mode.Loading;
        // Reserves height by the number of senders while the squad loads; the final rows may
        // differ, as Fill adds the card and leaves out former members.
        list.ControlMinHeightMainLayoutElement(sent.Count);
        SquadDataLoaderHelper.get.GetSquadInfo(Squad.squadId, force: false, our: true);
    }

    void Fill()
    {
        // The callback may come before the list exists or while the tool is ending.
        if (list == null || IsDestroying || Squad.OurSquadInfo is not { } squad)
            return;
        list.State = UIUsersDonateInfoContentWidget.Mode.Normal;
        // The first row carries the card and no member, so OpenMenu ignores it. If it stays the
        // only one, no sender is still in the squad and the tool closes.
        List<UserDonateInfoData> rows = [new() { CardCode = card }];
        foreach (var (name, count) in sent)
            // Who has left the squad since has no page to look at.
            if (squad.members?.FirstOrDefault(member => member.name == name) is { } member)
                rows.Add(new() { member = member, count = count });
        if (rows.Count == 1)
            Destroy();
        else
            list.Refresh(rows);
    }

    void OpenMenu(UserDonateInfoWidget row)
    {
        if (row.Data?.member is not { } member)
            return;
        ShowUniversalPopup<UIPopupMenuContentWidget>(menu =>
        {
            menu.ButtonsWidth = MENU_BUTTON_WIDTH;
            menu.RegisterMenuItem(GlobalConstants.FormProfileConstants.ProfileText, _ => HideUniversalPopup(_ => OpenProfile(member.name)));
        }, UIUniversalPopupWidget.ArrowPosition.right, row.MenuButtonPopupPosition);
    }

    /// <summary>
    /// Called once the menu has been hidden, by which time the tool may be ending.
    /// </summary>
    void OpenProfile(string? player)
    {
        if (!IsDestroying && player != null && UserProfileTool.CheckUserProfileToolAvailable(player, showErrorMessage: true))
            Open(new UserProfileTool(View, player, null));
    }

    static JsonMap? ReadSnapshot() => Json.TryRead<JsonMap>(PlayerPrefsManager.GetString(UsersDonatedFragmentsCountInfoPrefsKey), wzLog.Error);
}
