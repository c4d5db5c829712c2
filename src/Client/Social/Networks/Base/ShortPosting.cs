using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Posts replays in the network of short posts.</summary>
static class ShortPosting
{
    const string Tag = nameof(SocialAPI_Impl_Base);

    static IShortPosts Network => OutsideNetworks.get.Posts;

    /// <summary>The game signs in there with words of its own. They are no player's business, so no configuration that is sent to players has them.</summary>
    public static void Begin()
    {
        var words = RulesContext.Client.Config.Value<JsonMap>("twitter", Feature.Env());
        if (words?.GetValueOrDefault("consumer_key") is string { Length: > 0 } key
            && words.GetValueOrDefault("consumer_secret") is string { Length: > 0 } secret)
            Network.Init(key, secret);
    }

    public static void LogIn(Action<string>? cb)
    {
        Network.LoggedIn = result =>
        {
            wzLog.Debug(Tag, $"Twitter login success: {result}");
            End("");
        };
        Network.LoginFailed = error =>
        {
            wzLog.Debug(Tag, $"Twitter login failed: {error}");
            End(error);
        };
        Network.Login();

        void End(string error)
        {
            (Network.LoggedIn, Network.LoginFailed) = (null, null);
            cb?.Invoke(error);
        }
    }

    /// <param name="cb">Gets an error, or nothing.</param>
    public static void Post(string names, string ident, Action<string>? cb)
    {
        wzLog.Debug(Tag, $"twitterShareReplay. shareString: {names}, replay_ident: {ident}");
        if (FriendsShares.LinkTo(ident, Words.FBShareURL) is not { } link)
            return;
        Network.Posted = () =>
        {
            End("");
            if (cb != null)
                StatUtils.get.sendTwitterShareReplay();
        };
        Network.PostFailed = End;
        Network.Post(L10N.Format(Words.ShareTwitterFormat, [L10N.Format(Words.FBShareCaption, [names]), link]));

        void End(string error)
        {
            (Network.Posted, Network.PostFailed) = (null, null);
            cb?.Invoke(error);
        }
    }
}
