using Vantorel.Engine;
using Squads = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Answers what the real-time server tells of the player's squad and of cards that are sent, in whichever scene he is.</summary>
sealed class SquadNews(MapView view)
{
    /// <summary>Seconds for which further changes of the squad wait for each other: in a lively one there is always some.</summary>
    const float BetweenLoadings = 3;

    readonly Subscriptions news = new();
    bool wasLost;
    Job? loading;

    static RulesContext Rules => RulesContext.Client;
    static OnlineStateManager Onlines => Rules.Onlines;
    static SquadCache Squad => Rules.Model.Squad;

    public void Listen()
    {
        var server = Network.Connection;
        news.Add(server.onDisconnect, Disconnected);
        news.Add(server.onSquadChanged, SquadChanged);
        news.Add(server.onDonateUnit, Donate);
        news.Add(server.onUnitDonated, CardArrived);
        news.Add(server.onInfoUnitDonated, CountDonation);
        news.Add(server.onDonateLimitReached, DonationRefused);
        news.Add(server.onKickedFromSquad, Kicked);
        news.Add(server.onSquadRoomJoined, Joined);
        news.Add(server.onLeagueUpdate, LeagueHelper.ProcessLeagueUpdate);
        news.Add(() => Onlines.OnlineChanged += OnlineChanged, () => Onlines.OnlineChanged -= OnlineChanged);
        // Between two scenes nobody has listened. A card whose place was kept just then has stayed here.
        Onlines.ClearPatch();
        SquadChanged();
    }

    public void Stop()
    {
        news.Dispose();
        loading?.kill();
        loading = null;
    }

    /// <summary>Cards that were sent to the player wait in his online record until he takes them into his world.</summary>
    public void TakeSentCards()
    {
        if (Onlines.GetOnline(Rules.User.userName)?.GetUnits() is not { Count: > 0 } cards)
            return;
        new TransferCardsFromOnline(Rules, cards).Enqueue();
        MapView.SendActions(true);
        view.UnitsReceived.Tell(cards);
    }

    // The online records of the members

    void OnlineChanged(string uid)
    {
        if (uid == Rules.User.userName)
            TakeSentCards();
        view.OnlineUpdatedForUid.Tell(uid);
    }

    void Disconnected()
    {
        wasLost = true;
        Onlines.ClearPatch();
    }

    // The squad

    void Joined(string room)
    {
        var hasFounded = SquadDataLoaderHelper.CreatingSquad;
        SquadDataLoaderHelper.CreatingSquad = false;
        if (Squad.IsInSquad)
        {
            CatchUp();
            return;
        }
        SquadDataLoaderHelper.get.GetSquadInfo(0, force: true, our: true);
        if (!hasFounded)
            MapView.ShowMessage(Squads.RequestAcceptMessage);
    }

    /// <summary>While the line was lost, nobody has told what went on in the squad, nor that a letter has come from there or a season has ended.</summary>
    void CatchUp()
    {
        // At the start all of it comes with the world.
        if (!wasLost)
            return;
        wasLost = false;
        Squad.HasChanged = true;
        SquadChanged();
        ServerNews.FetchLetters(Rules);
    }

    void SquadChanged()
    {
        if (Squad.HasChanged && loading is not { running: true })
            loading = Job.make(LoadWhileItChanges());
    }

    IEnumerator<Wait?> LoadWhileItChanges()
    {
        while (Squad.HasChanged)
        {
            Squad.HasChanged = false;
            if (Squad.IsInSquad)
                SquadDataLoaderHelper.get.GetSquadInfo(Squad.squadId, force: true, our: false);
            yield return Wait.Real(BetweenLoadings);
        }
    }

    void Kicked(bool silently)
    {
        Squad.ResetOurSquadInfo();
        Squad.squadId = 0;
        App.get.ResetLastChatMessageTimestamp();
        Network.Requests.SendAllRequestsImmediately(sendEmpty: true);
        if (!silently)
            MapView.ShowMessage(Squads.KickedOut);
        view.KickedFromSquad.Tell(silently);
    }

    // Cards that are sent

    /// <summary>The server has kept room for the card that the player wants to send; now it leaves his world.</summary>
    void Donate((string Recipient, string Card, string Token) request)
    {
        var (recipient, card, token) = request;
        if (!int.TryParse(card, out var code))
            return;
        DonateData.ConfirmDonate(recipient, token);
        var secondary = OnlineStateManager.ToSecondary(token);
        var donation = new DonateUnitAction(Rules, code, recipient, Rules.User.userName ?? "", secondary);
        if (donation.ExecuteAction(showMessage: false))
            view.UnitDonateCallback.Tell((code, donation.Exp, donation.Minerals));
        else
        {
            // It stays here after all.
            Onlines.ResetPatch(recipient, secondary);
            view.ActiveTool?.ShowMessage(donation.Result);
        }
    }

    void DonationRefused((string Recipient, string Card, string Token) request)
    {
        DonateData.Refuse(request.Recipient, request.Token);
        TellInLobby(Squads.DonateErrorMaxCardsSent, MessageDetailsType.Critical);
    }

    // Everybody else in the squad hears the same by the other way.
    void CardArrived(onUnitDonatedStruct gift)
    {
        CountDonation((gift.donor_uid ?? "", Rules.User.userName ?? "", gift.unit_code ?? ""));
        TellInLobby(L10N.Format(GlobalConstants.DialogStrings.UnitDonatedFormatNew,
            [L10N.GetCardName(gift.unit_code ?? "", null), WzText.AsTyped(gift.GetDisplayUserName())]));
    }

    void CountDonation((string Giver, string Recipient, string Card) gift)
    {
        if (!Squad.IsInSquad || Squad.OurSquadInfo?.members?.FirstOrDefault(member => member.name == gift.Giver) is not { } giver
            || !int.TryParse(gift.Card, out var code) || Rules.Cards.GetCardItem(code, 1) is not { } sent)
            return;
        giver.squad_units_donated_weekly += sent.GetDonateLimit(Rules.Config.Constants);
        view.InfoUnitDonated.Tell((gift.Recipient, gift.Giver));
    }

    void TellInLobby(string text, MessageDetailsType kind = MessageDetailsType.Normal)
    {
        if (App.get.VorrakBuilder())
            view.ActiveTool?.ShowMessage(text, kind);
    }
}
