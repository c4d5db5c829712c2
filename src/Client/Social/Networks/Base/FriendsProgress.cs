/*
 * Keeps the set of quests whose achievements the player already has in the friends' network, and
 * passes on new ones and the score of one board. Fetch fills the set from the network's pages;
 * Post adds to the same set and leaves the posting to a server action, while PostScore writes to
 * the network directly. All three ask the owner for the permission to publish before they do
 * anything there. Post does not wait for Fetch, so a quest that comes earlier is checked only
 * against what the set holds by then.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows friends which quests are done, and one score. What they have seen is asked once in a run.</summary>
sealed class FriendsProgress(SocialAPI_Impl_Base owner)
{
    const string Achievements = "/me/achievements?fields=data{achievement{url}}", Scores = "/me/scores";

    /// <summary>
    /// Takes both the ids read from the network and the quests given to Post, so either source
    /// stops a second posting.
    /// </summary>
    readonly HashSet<string> posted = [];
    bool isFetched, isFetching;

    static Config Config => RulesContext.Client.Config;

    public IEnumerator<Wait?> Fetch()
    {
        // A second caller waits until the first request is over and then ends at the isFetched
        // check instead of asking again.
        yield return Wait.While(() => isFetching);
        if (!owner.hasPublishPermissions())
        {
            wzLog.Debug(owner, "Will not fetch fb achievements. Because no write permissions");
            yield break;
        }
        if (isFetched)
            yield break;
        wzLog.Debug(owner, "Fetching fb achievement");
        isFetching = true;
        var pages = new FbPaginator(Achievements);
        try
        {
            yield return Wait.For(pages.request(null));
        }
        finally
        {
            // Stands in a finally so that waiting callers are let go even if this iterator is
            // disposed before the request is through.
            isFetching = false;
        }
        // After an error, the pages that came before it are not used either.
        if (pages.Success)
            foreach (var address in pages.response.SelectMany(AddressesIn))
                if (WebUtils.parseURL(address).GetValueOrDefault("id") is { Length: > 0 } id)
                    posted.Add(id);
                else
                    wzLog.Warn(owner, $"Achievement without id: {address}");
        else
            wzLog.Debug($"Request {Achievements}", $"Error: {pages.Error}");
        // Set after an error too, and before the next yield, so that callers waiting above already
        // find it true.
        isFetched = true;
        yield return null;
    }

    /// <summary>The server does it, once for each quest.</summary>
    public void Post(string quest, JsonMap config)
    {
        // The set is changed last: a quest turned away for a score_fb of 0 or for want of
        // permission stays unmarked and can be posted by a later call.
        if (config.Get("score_fb", 0) == 0 || !owner.hasPublishPermissions() || !posted.Add(quest))
            return;
        wzLog.Info("Posting fb achievement", quest);
        new PostFbAchievementAction(RulesContext.Client, quest).ExecuteAction(showMessage: false);
    }

    public static string AddressOf(string quest) => L10N.Format(GlobalConstants.FBAchievementsStrings.FbAchievementsUrl,
        [Config.Value<string>("facebook", "graph_api_endpoints", Feature.IsItStage() ? "stage" : "prod") ?? "https://vantorel.example", quest]);

    public void PostScore(string board, long score)
    {
        // Only the board named in the configuration is posted; with no name there, none is.
        var wanted = Config.Value<string>("facebook", "leaderboard_to_post_score");
        if (string.IsNullOrEmpty(wanted) || wanted != board)
            wzLog.Debug(owner, $"Would not post to facebook leaderboard: {board} becausee != {wanted}");
        else if (!owner.hasPublishPermissions())
            wzLog.Debug(owner, $"Would not post to facebook leaderboard: {board} no permissions");
        else
        {
            wzLog.Debug(owner, $"Posting score to facebook: {score}");
            OutsideNetworks.get.Friends.Graph("POST", Scores, new Dictionary<string, string> { ["score"] = SocialAPI_Impl_Base.Text(score) },
                (error, answer) => wzLog.Debug(owner, $"Facebook score {score} posted with result {error}, {Json.Write(answer)}"));
        }
    }

    /// <summary>
    /// Follows data, then data, achievement and url in each entry; an entry that lacks a step gives
    /// null and is dropped by OfType.
    /// </summary>
    static IEnumerable<string> AddressesIn(JsonMap page) =>
        (page.GetValueOrDefault("data") as List<object?> ?? []).OfType<JsonMap>()
            .Select(static entry => entry.Map("data")?.Map("achievement")?.GetValueOrDefault("url") as string)
            .OfType<string>();
}
