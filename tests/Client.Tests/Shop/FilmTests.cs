/*
 * Checks what a player meets who asks for a film, and what the game hears when one ends. Without a
 * client for films the request ends in a message; with PracticeFilms as the client,
 * RewardedVideoManager reports the outcome through its events, which are gathered in ended.
 */
using Vorrak;

namespace Vantorel.Tests;

/// <summary>Films that are watched for a reward. Players have none, testers a practice one.</summary>
public sealed class FilmTests : FormTest
{
    readonly List<string> ended = [];
    readonly Subscriptions news = new();

    public override void Dispose()
    {
        // The client is static and would otherwise outlive this test, giving films to tests that
        // expect none.
        wzKestrixAds.Client = null;
        news.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void Players_are_told_that_there_is_none()
    {
        var screen = new EmptyTool();
        screen.InvokeMethodNoParams("check_video_ads", removeChildTool: false);
        Settle();
        Assert.Equal(GlobalConstants.DialogStrings.VideoAdsNotAvailableText, Engine.Scene.First<UITextMessage>()!.MessageText.text);
    }

    [Fact]
    public void A_film_tells_how_it_has_ended()
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        var films = new PracticeFilms();
        wzKestrixAds.Client = films;
        var videos = RewardedVideoManager.get;
        videos.InitVideo();
        news.Add(RewardedVideoManager.onFinished, () => ended.Add("finished"));
        news.Add(RewardedVideoManager.onSkipped, () => ended.Add("skipped"));
        news.Add(RewardedVideoManager.onFailed, () => ended.Add("failed"));
        foreach (var ending in Enum.GetValues<PracticeFilms.Ending>())
        {
            // Sets how the next film ends, so it has to come before ShowAd.
            films.Next = ending;
            videos.ShowAd();
            Frames(2, 1);
        }
        Assert.Equal(["finished", "skipped", "failed"], ended);

        // Whoever wants peace gets it.
        Assert.True(videos.IsVideoAvailable());
        // The setting holds a server time in seconds; until then, here for a minute, no film is
        // offered.
        PlayerPrefsManager.SetInt(wzKestrixAds.DONT_SHOW_VIDEO_PREFS_KEY, Network.Requests.serverTimeSec + 60);
        Assert.False(videos.IsVideoAvailable());
    }
}
