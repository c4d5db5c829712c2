/*
 * Builds the parameters for the share dialogs of the friends' network and records how a dialog
 * ended. DescribeReplay remembers the replay and hands its description to the callback; when the
 * dialog is over, Take reads the network's message, counts the share and marks the remembered
 * replay as shared. CanWriteMessages forgets that replay, so the order of these calls decides what
 * Take marks. Only the latest replay is remembered.
 */
using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Describes replays and the game for the friends' network, and counts what was shared there.</summary>
sealed class FriendsShares(SocialAPI_Impl_Base owner)
{
    /// <summary>
    /// Empty means that no replay is waiting to be marked.
    /// </summary>
    string replayIdentToShare = "";

    /// <summary>The address under which a replay opens in the game.</summary>
    /// <param name="format">One of the addresses of <see cref="Words"/>, with a place for the code.</param>
    /// <returns>Null when there is no key to write it with.</returns>
    public static string? LinkTo(string ident, string format) =>
        Sealed.Write(new() { ["replay_ident"] = ident }) is { } code ? L10N.Format(format, [code]) : null;

    public void DescribeReplay(string names, string ident, Action<Dictionary<string, string>> callback)
    {
        replayIdentToShare = ident;
        // Without a link the callback is not called, so no dialog parameters go out.
        if (LinkTo(ident, Words.FBShareURL) is not { } link)
            return;
        // Title, address and picture each stand under two keys; a change to one has to be made to
        // its twin.
        callback(new()
        {
            ["name"] = Words.FBShareTitle,
            ["title"] = Words.FBShareTitle,
            ["link"] = link,
            ["contentURL"] = link,
            ["caption"] = Words.FBShareDescription,
            ["description"] = L10N.Format(Words.FBShareCaption, [names]),
            ["picture"] = Words.FBSharePicURL,
            ["imageURL"] = Words.FBSharePicURL,
            ["actions"] = Json.Write(new List<object?> { new JsonMap { ["name"] = Words.FBShareActionName, ["link"] = link } }),
            ["ref"] = "replay",
        });
    }

    /// <summary>
    /// Made of fixed words alone, so unlike a replay's description it needs no key and always gives
    /// a map.
    /// </summary>
    public static Dictionary<string, string> DescribeGame() => new()
    {
        ["contentURL"] = Words.FBInGameURL,
        ["link"] = Words.FBInGameURL,
        ["title"] = Words.FBInGameCaption,
        ["caption"] = Words.FBInGameCaption,
        ["imageURL"] = Words.FBInGamePicURL,
        ["picture"] = Words.FBInGamePicURL,
        ["description"] = Words.FBInGameDescription,
        ["name"] = Words.FBInGameTitle,
        ["ref"] = "ingame",
    };

    public bool CanWriteMessages()
    {
        // More than a question: asking also forgets the replay described before, so a later Take
        // does not mark it.
        replayIdentToShare = "";
        CrashReportHelper.LeaveBreadcrumb("canPresentMessageDialog");
        // The editor is ruled out first, so the plug-in is not called there.
        var can = !PlatformHelper.IsEditor && wzSupport.instance.PlugIn.canPresentMessageDialog();
        wzLog.Debug(owner, $"canPresentMessageDialog: {can}");
        return can;
    }

    public void WriteMessage(string link, string name, string caption, string description, string picture)
    {
        CrashReportHelper.LeaveBreadcrumb("shareWithMessageDialog");
        if (!PlatformHelper.IsEditor)
            wzSupport.instance.PlugIn.shareWithMessageDialog(link, name, caption, description, picture);
    }

    public void Take(SocialAPI_Impl_Base.ShareType type, string message)
    {
        wzLog.Debug(owner, $"processFbDialogLink {message}");
        // Tested first and ends the method: a message with both "didComplete" and "post_id" counts
        // as an invitation, not as a share.
        if (message.Contains("didComplete", StringComparison.Ordinal))
        {
            wzLog.Debug(owner, "Setting fb invites");
            new SetFBInvites(RulesContext.Client, 1).ExecuteImmediatelyIfChanges();
            CrashReportHelper.LeaveBreadcrumb("facebook invitation was sent");
            return;
        }
        // With neither word in the message, nothing is counted or marked.
        if (!message.Contains("post_id", StringComparison.Ordinal))
        {
            wzLog.Debug(owner, "Not an request dialog");
            return;
        }
        // A message with "post_id" counts as a share of the game for InGame, and for Replay as a
        // replay share that also sets the daily one.
        if (type == SocialAPI_Impl_Base.ShareType.InGame)
        {
            StatUtils.get.sendFbShareInGame();
            new SetFBSharedInGame(RulesContext.Client).ExecuteImmediatelyIfChanges();
        }
        else
        {
            StatUtils.get.sendFbShareReplay();
            owner.DailyReplayShared();
        }
        if (replayIdentToShare != "")
            SocialAPI.get.RememberReplayAsShared(replayIdentToShare);
    }
}
