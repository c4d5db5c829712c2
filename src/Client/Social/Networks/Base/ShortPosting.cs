using Words = Vantorel.GlobalConstants.ShareStrings;

namespace Vantorel;

/// <summary>Posts replays in the network of short posts.</summary>
sealed class ShortPosting
{
    const string Tag = nameof(SocialAPI_Impl_Base), AskedAgain = "asked again", NoKey = "no key for a link";

    Reply<string>? login;

    static IShortPosts Network => OutsideNetworks.get.Posts;

    /// <summary>The game signs in there with words of its own. They are no player's business, so no configuration that is sent to players has them.</summary>
    public static void Begin()
    {
        var words = RulesContext.Client.Config.Value<JsonMap>("twitter", Feature.Env());
        if (words?.GetValueOrDefault("consumer_key") is string { Length: > 0 } key
            && words.GetValueOrDefault("consumer_secret") is string { Length: > 0 } secret)
            Network.Init(key, secret);
    }

    /// <param name="cb">Gets an error, or nothing.</param>
    public void LogIn(Action<string>? cb)
    {
        login?.CallOff();
        login = Network.Login();
        login.Then(End, () => End(AskedAgain));

        void End(string error)
        {
            wzLog.Debug(Tag, error == "" ? "Twitter login success" : $"Twitter login failed: {error}");
            cb?.Invoke(error);
        }
    }

    /// <param name="cb">Gets an error, or nothing.</param>
    public static void Post(string names, string ident, Action<string>? cb)
    {
        wzLog.Debug(Tag, $"twitterShareReplay. shareString: {names}, replay_ident: {ident}");
        if (FriendsShares.LinkTo(ident, Words.FBShareURL) is not { } link)
        {
            cb?.Invoke(NoKey);
            return;
        }
        Network.Post(L10N.Format(Words.ShareTwitterFormat, [L10N.Format(Words.FBShareCaption, [names]), link])).Then(error =>
        {
            cb?.Invoke(error);
            if (error == "" && cb != null)
                StatUtils.get.sendTwitterShareReplay();
        });
    }
}
