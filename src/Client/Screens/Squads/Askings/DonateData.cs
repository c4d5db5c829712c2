using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>
/// One card on its way to a member of the squad. It is promised here at once; the server keeps the place, and only then does the card leave the player's world.
/// </summary>
public sealed record DonateData(string RecipientUid, int UnitCode, int Limit, string Token)
{
    static RulesContext Rules => RulesContext.Client;

    /// <summary>Promises one card to who has asked for it, and offers it to the server.</summary>
    /// <returns>Why not, for the player to read. Without a line to the server he has read that already.</returns>
    public static DonateReserveResult EnqueueAction(string recipientUid, string recipientName, int cardCode)
    {
        var token = Rules.Onlines.ReserveDonateUnit(Rules.User.userName ?? "", recipientUid, out var result);
        wzLog.Internal(nameof(DonateData), $"{(token == null ? "CAN NOT" : "Can")} Donate. Reason: {result.LogReason}");
        if (token != null && !SendActionToSF(new(recipientUid, cardCode, Limit: 1, token)))
            App.get.ShowMessage(GlobalConstants.DialogStrings.NoConnection, MessageDetailsType.Critical);
        return result;
    }

    /// <summary>Offers the card to the server. Where nobody hears it, the promise is taken back.</summary>
    public static bool SendActionToSF(DonateData data)
    {
        var server = Network.Connection;
        if (server.SfStateMachingInOkState && server.isSquadChatAvailable())
        {
            server.SendUnitDonated(data.RecipientUid, data.RecipientUid, $"{data.UnitCode}", data.Limit, data.Token, squad_war: false);
            return true;
        }
        Refuse(data.RecipientUid, data.Token);
        return false;
    }

    /// <summary>The server keeps a place for the card.</summary>
    public static void ConfirmDonate(string recipientUid, string token) => Rules.Onlines.ResetPatch(recipientUid, token);

    /// <summary>There is no place for it.</summary>
    public static void Refuse(string recipientUid, string token)
    {
        Rules.Onlines.ResetPatch(recipientUid, token);
        Rules.Onlines.ResetPatch(recipientUid, OnlineStateManager.ToSecondary(token));
    }

    /// <summary>Nobody will answer any more.</summary>
    [Given] public static void ResetDonateQueue() => Rules.Onlines.ClearPatch();

    /// <summary>Whether the player may ask the squad for a card now.</summary>
    /// <param name="showError">Tells him why not.</param>
    public static bool CheckSquadRequestAvailability(bool showError)
    {
        var squad = Rules.Model.Squad;
        if (!squad.IsInSquad)
            return false;
        var error = squad.NextDonateRequest() >= Rules.ServerTimeSec ? GlobalConstants.ActionsErrorsCodes.GetLocalizedValue("you have active request")
            : !HasCardsLeftToMax() ? Words.MaxCardsCountInActiveDeck
            : null;
        if (error != null && showError)
            App.get.ShowMessage(error, MessageDetailsType.Critical);
        return error == null;
    }

    /// <summary>Whether the player could use more of any card of his deck.</summary>
    public static bool HasCardsLeftToMax() => Rules.Presets.GetActiveDeckCardsData(onlyDeckCards: false, onlyHeroicCards: false)
        .Any(card => Rules.Presets.GetCardsLeftToMax(card.Code) > 0);
}
