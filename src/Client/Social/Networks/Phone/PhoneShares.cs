using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Shows replays and the game to others by a phone's dialogs, and counts what was shown.</summary>
sealed class PhoneShares(SocialAPI_Android owner)
{
    SocialAPI_Impl_Base.ShareType shareType;

    // A replay that is shared is no share of the game, though both use the same dialog.
    SocialAPI_Impl_Base.ShareType gamesShareType;

    public IEnumerator<Wait?> ShareReplay(string names, string ident)
    {
        wzLog.Debug(owner, "Starting sharing replay on GC");
        shareType = gamesShareType = SocialAPI_Impl_Base.ShareType.Replay;
        if (FriendsShares.LinkTo(ident, Words.GPShareURL) is { } link)
            Show(L10N.Format(Words.GPlusShareReplay, [names]), link);
        yield break;
    }

    public IEnumerator<Wait?> ShareGame()
    {
        yield return Wait.For(owner.FetchShareInGameRoutine(link =>
        {
            // Without a link there is nothing to show to anybody.
            if (link == "")
                return;
            gamesShareType = SocialAPI_Impl_Base.ShareType.InGame;
            Show(Words.FBInGameDescription, link);
        }));
    }

    public IEnumerator<Wait?> ShareGameWithFriends()
    {
        wzLog.Debug(owner, "Starting sharing In Game");
        shareType = SocialAPI_Impl_Base.ShareType.InGame;
        var options = owner.fbGenerateShareInGameDialogOpts();
        OutsideNetworks.get.Friends.ShareDialog(options["contentURL"], options["caption"]);
        yield break;
    }

    /// <param name="error">Empty when the dialog has ended well.</param>
    public void onSharingDone(string error)
    {
        if (!string.IsNullOrEmpty(error))
            wzLog.Warn(owner, $"Error while showing share dialog: {error}");
        else if (gamesShareType == SocialAPI_Impl_Base.ShareType.InGame)
        {
            StatUtils.get.sendGcShareInGame();
            new SetGCSharedInGame(RulesContext.Client).ExecuteImmediatelyIfChanges();
        }
        else
            owner.DailyReplayShared();
    }

    public void onShareOrMessageSuccessEvent(string message)
    {
        wzLog.Debug(owner, $"onShareOrMessageSuccessEvent: {message}");
        new IncrementFBMsgCounterAction(RulesContext.Client).Enqueue();
        owner.processFbDialogLink(shareType, message);
    }

    void Show(string text, string link)
    {
        if (Feature.WzSharing)
            owner.wzShowShareDialog(text, link);
        else
            OutsideNetworks.get.Games.ShareDialog(text, link);
    }
}
