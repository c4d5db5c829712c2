/*
 * Passes the player's invitations and shares on to the networks object, and turns the text that
 * comes back into calls on the Android side or into an inviter for the account. Outgoing calls go
 * through OnGamesPlatform or straight to the networks, and Facebook shares first pass MayPublish.
 * Incoming text is checked and cut up in the Take methods, and TakeRequests ends in SetReferrer.
 * The one thing remembered here is whether messages can be presented; whether the player has an
 * inviter is read from the rules' model.
 */
namespace Vantorel;

/// <summary>Invites friends, takes their invitations, and shows them replays and the game.</summary>
sealed class SocialShares(SocialAPI_Impl_Interface networks, SocialLogins logins)
{
    const string Anonymous = "anonymous";

    static readonly string Tag = nameof(SocialAPI);

    bool? canWrite;

    static RulesContext Rules => RulesContext.Client;

    SocialAPI_Android? Phone => networks as SocialAPI_Android;

    /// <summary>
    /// Asked of the network once and then kept, so a later change there goes unnoticed for as long
    /// as this object lives.
    /// </summary>
    public bool CanWrite => canWrite ??= networks.canPresentMessageDialog();

    /// <summary>Somebody has invited the player, which counts once in a life.</summary>
    /// <param name="name">What he is called in the game.</param>
    public static void SetReferrer(string? name)
    {
        // An empty name or an inviter already known ends it here, so callers may pass on whatever
        // they got, null included.
        if (!string.IsNullOrEmpty(name) && !Rules.Model.Ours.HasInviter)
        {
            // Only the server knows what it changes, so there is nothing to try out.
            new SetReferrerAction(Rules, name).Enqueue();
            // The action has to be in the queue before the requests are processed and sent; in
            // another order it would miss this sending.
            Rules.Processor.ProcessRequests(true);
            Network.Requests.SendAllRequestsImmediately(sendEmpty: false);
        }
    }

    // Invitations

    public void Invite(string title, string message, string answer)
    {
        // The name, not the identifier: that one would hand the account over.
        if (Sealed.Write(new() { ["inviter_uid"] = UserInfo.Instance.userName }) is { } code)
            OnGamesPlatform(phone => phone.sendAndroidInvite(title, message, L10N.Format(GlobalConstants.ShareStrings.AndroidInviteDeepLink, [code]),
                GlobalConstants.ShareStrings.FBSharePicURL, answer));
    }

    /// <summary>
    /// Does nothing but log where the platform lacks the service, and nothing at all, without a log
    /// line, where the networks object is not the Android one.
    /// </summary>
    public void OnGamesPlatform(Action<SocialAPI_Android> order)
    {
        if (!PlatformHelper.IsGpgsEnabledPlatform)
            wzLog.Error(Tag, $"NO gpgs on this platform: {PlatformHelper.currentPlatform()}");
        else if (Phone is { } phone)
            order(phone);
    }

    public void TakeInvited(string message)
    {
        wzLog.Info(Tag, $"Got message: {message}");
        if (string.IsNullOrEmpty(message))
            wzLog.Warn(Tag, "Invites reply is empty. Doing nothing.");
        else
            Phone?.gotAndroidInvitaionsResult(message.Split(','));
    }

    public void TakeInvitation(string message)
    {
        // At least two parts are needed: "7,abc,x" gives id 7 and link abc and drops the x, while
        // "7" alone is logged as invalid.
        if (string.IsNullOrEmpty(message))
            wzLog.Warn(Tag, "Invites data is empty. Doing nothing.");
        else if (message.Split(',') is [var id, var link, ..])
            Phone?.gotIncomingInviteData(id, link);
        else
            wzLog.Warn(Tag, "Invalid data in invite");
    }

    /// <summary>Only the oldest counts: who was first has invited the player.</summary>
    public void TakeRequests(string text)
    {
        if (Json.TryRead<SocialAPI.GPSGameRequestResponse>(text, wzLog.Error)?.inbound is not { Count: > 0 } inbound)
            return;
        wzLog.Debug(Tag, $"Got {inbound.Count} requests");
        // Asked before decrypting, to spare the work. SetReferrer asks again, because the content
        // arrives through a callback, and ignores a missing "uid". MinBy finds something, since an
        // empty list has returned above.
        if (!Rules.Model.Ours.HasInviter)
            inbound.MinBy(static request => request.CreationTimestamp)!.decryptData((_, content) => SetReferrer(content?.GetValueOrDefault("uid")));
    }

    public void InviteFriends()
    {
        wzLog.Debug(Tag, "fbInviteDialog");
        if (logins.User.has_fb())
            Job.make(networks.fbInviteDialog());
        else
            wzLog.Warn(Tag, "No connection to Facebook");
    }

    // Shares

    public void ShareReplayWithFriends(string attacker, string defender, string ident)
    {
        if (!MayPublish())
            return;
        wzLog.Debug(Tag, $"FB Sharing replay. attacker: {attacker}, defender: {defender}, ident: {ident}");
        Job.make(networks.fbShareReplay(Names(attacker, defender), ident));
    }

    public void ShareReplayWithPlayers(string attacker, string defender, string ident)
    {
        wzLog.Debug(Tag, $"GC Sharing replay. attacker: {attacker}, defender: {defender}, ident: {ident}");
        Job.make(networks.gcShareReplay(Names(attacker, defender), ident));
    }

    public void PostReplay(string attacker, string defender, string ident, Action<string>? done)
    {
        wzLog.Debug(Tag, $"Twitter Sharing replay. attacker: {attacker}, defender: {defender}, ident: {ident}");
        networks.twitterShareReplay(Names(attacker, defender), ident, done);
    }

    public void ShareGameWithFriends()
    {
        wzLog.Debug(Tag, "FbShareInGame");
        if (MayPublish())
            Job.make(networks.fbShareInGame());
    }

    /// <summary>
    /// A refusal asks the player for the permission again and still returns false, so the share
    /// that led here is dropped and has to be started anew.
    /// </summary>
    bool MayPublish()
    {
        if (networks.fbHasPublishPermissions())
            return true;
        SocialConnectionHelper.get.AskAgainFbPermissions();
        return false;
    }

    /// <summary>
    /// An empty name becomes "anonymous": "" and "Ann" are shared as "anonymous" and "Ann".
    /// </summary>
    static string Names(string attacker, string defender) =>
        ShareUtils.generateReplayShareString(attacker == "" ? Anonymous : attacker, defender == "" ? Anonymous : defender);
}
