/*
 * Turns a link's parameters into actions: playing a replay, recording who invited the player, or
 * asking about a squad or an outside account. IncomingLinks hands over either ready parameters,
 * which go straight to GameAfParamsHandler, or a bare link, which FetchLinkAndHandle first looks
 * up on the server and then passes on if it holds an "af_id". Questions open on top of the current
 * Bridge tool, so callers must wait until IncomingLinks.LobbyIsFree. Whatever changes the account
 * is queued as an action once the player says yes.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Goes where a link leads: into a replay, to a squad, or to whoever has sent it.</summary>
static class LinkFollower
{
    static RulesContext Rules => RulesContext.Client;

    /// <summary>On top of whatever is open on the Bridge.</summary>
    static ToolBase Screen => App.get.VorrakBuilderMapView!.ActiveTool!.GetLatestChildOrOurself();

    public static IEnumerator<Wait?> FetchLinkAndHandle(string link)
    {
        string? error = null;
        Shorter.LinkDataResponse? found = null;
        yield return Wait.For(Shorter.RequestLinkData(link, (e, data) => (error, found) = (e, data)));
        // Meanwhile the player may have flown into a battle.
        yield return Wait.While(static () => !IncomingLinks.LobbyIsFree);
        if (error != null)
            // The link itself may hold an identifier.
            wzLog.Info(nameof(LinkFollower), $"A link could not be looked up ({error}). Its own query may say where it leads.");
        // With an answer from the server its query counts, even an empty one; the link's own query
        // is read only when nothing was found.
        var query = LinkQuery.ParseQuery(found == null ? LinkQuery.QueryOf(link) : found.query ?? "");
        var leadsSomewhere = false;
        if (LinkQuery.GetUrlDataParams(query) is { } data)
        {
            if (TesterLinks.Concern(data))
            {
                leadsSomewhere = true;
                // The answer arrives in a callback, so the job waits for the flag. If the tester's
                // choice restarts the game, the rest of the link is dropped.
                var (isAnswered, restarts) = (false, false);
                TesterLinks.Ask(Screen, data, answer => (isAnswered, restarts) = (true, answer));
                yield return Wait.While(() => !isAnswered);
                if (restarts)
                {
                    App.get.RestartOnAdminUrlHandled();
                    yield break;
                }
            }
            if (data.Replay != "")
            {
                leadsSomewhere = true;
                ReplayHelper.instance.PlayReplay(data.Replay);
            }
            // Independent of the replay above: one link may both start a replay and name an
            // inviter.
            if (!string.IsNullOrEmpty(data.inviter_uid))
            {
                leadsSomewhere = true;
                SetReferrer(data.inviter_uid, greets: true);
            }
        }
        if (LinkQuery.ExternalAccountIn(query) is { } account)
        {
            leadsSomewhere = true;
            AskForAccount(account);
        }
        // The server's "af" values win over equal keys in the query. They are merged before the
        // check for "af_id", since that key may come from either place.
        foreach (var (key, value) in DictionaryUtils.ToDictionaryStringString(found?.info?.Map("af")) ?? [])
            query[key] = value;
        // The player hears of a failure only if nothing above has acted. No answer in time gets
        // its own words; any other case, such as an unknown domain, counts as leading nowhere.
        if (query.ContainsKey("af_id"))
            GameAfParamsHandler(query);
        else if (!leadsSomewhere)
            App.get.ShowMessage(error == Shorter.NoAnswer ? Words.LinkNotAnswered : Words.LinkLeadsNowhere, MessageDetailsType.Critical);
    }

    /// <summary>Does all that the parameters of a link ask for.</summary>
    public static void GameAfParamsHandler(Dictionary<string, string> data)
    {
        // An empty id counts as a missing one.
        if (data.GetValueOrDefault("af_id") is not { Length: > 0 } id)
        {
            wzLog.Warn(nameof(LinkFollower), "No af id in shareData. Doing nothing");
            return;
        }
        // What has led to the installation is told at each start.
        var mark = "af_link_id_" + id;
        // Only a repeated first-launch link is skipped. With id "7" the mark is "af_link_id_7";
        // the same link without "is_first_launch" is followed again.
        if (Prefs.Has(mark) && data.ContainsKey("is_first_launch"))
            return;
        if (data.TryGetValue("af_ident", out var replay))
            ReplayHelper.instance.PlayReplay(replay);
        // No greeting when the link also has a replay or a squad; the question about joining names
        // the inviter itself.
        if (data.TryGetValue("af_name", out var inviter))
            SetReferrer(inviter, greets: replay == null && !data.ContainsKey("af_squad"));
        if (data.TryGetValue("af_squad", out var squad))
        {
            if (!data.TryGetValue("af_squad_invite", out var invitation))
                wzLog.Warn(nameof(LinkFollower), "Af has af_squad, but not af_squad_invite. Old invite? Skipping");
            else if (data.TryGetValue("squad_id", out var number))
                AskToJoin(squad, number, inviter, invitation);
        }
        // Set last, so a step that throws leaves the link unmarked.
        Prefs.Set(mark, 1);
    }

    static void SetReferrer(string inviter, bool greets)
    {
        // Players who open their own link are not recorded as their own referrer.
        if (inviter == Rules.User.userName)
        {
            if (greets)
                App.get.ShowMessage(Words.OwnLink);
            return;
        }
        if (greets)
            App.get.ShowMessage(L10N.Format(Words.InvitedBy, [WzText.AsTyped(inviter)]));
        SocialShares.SetReferrer(inviter);
    }

    static void AskToJoin(string squad, string number, string? inviter, string invitation)
    {
        if (Rules.Model.Squad.IsInSquad)
            App.get.ShowMessage(GlobalConstants.FormSquadsConstants.AlreadyInSquad);
        else
            Screen.AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, GlobalConstants.FormSquadsConstants.JoiningSquad,
                L10N.Format(Words.JoinByLinkQuestion, [WzText.AsTyped(inviter), WzText.AsTyped(squad)])), yes: _ => Job.make(Join(number, invitation)));
    }

    // Squads take nobody without a name, and the game starts anew with one.
    static IEnumerator<Wait?> Join(string number, string invitation)
    {
        yield return null;
        // LobbyIsFree is false while the login tool is open, so this wait lasts until the player
        // is done with it. Whoever still has no name then does not join.
        if (!Screen.OpenLoginCheck())
            yield return Wait.While(static () => !IncomingLinks.LobbyIsFree);
        if (string.IsNullOrEmpty(Rules.User.userName))
            yield break;
        new JoinSquadByLinkAction(Rules, number, invitation).Enqueue();
        LibProcessor.Instance.ProcessRequests(false);
    }

    static void AskForAccount(ExternalUidParams account) =>
        Screen.AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, GlobalConstants.DialogStrings.AreYouSure,
            L10N.Format(Words.ExternalAccountQuestion, [WzText.AsTyped(account.game)])), yes: _ =>
        {
            // Queued only on yes, and sent by the call that follows.
            new ExternalUidAction(Rules, account.uid, account.game, account.info).Enqueue();
            LibProcessor.Instance.ProcessRequests(true);
        });
}
