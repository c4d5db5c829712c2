using System.Text;
using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>A phone's plug-in for practice. What it sends to friends waits for them on the server.</summary>
public sealed class PracticePhone(Practice practice) : IPhonePlugIn
{
    const string Network = "gc";

    /// <summary>An answer that comes later: the name of an operation of the social facade, and its text.</summary>
    public News<(string Operation, string Text)> Answered { get; } = new();

    public bool canPresentMessageDialog() => true;

    public void shareWithMessageDialog(string link, string name, string caption, string description, string picture) =>
        practice.Ask($"Write to a friend:\n{name}: {description}\n{link}");

    public void showShareDialog(string text, string url) => practice.Ask($"Show to others:\n{text}\n{url}").Then(ending =>
        practice.Games.SharingDone.Tell(Practice.ErrorOf(ending)));

    public void sendInvite(string title, string message, string deepLinkUrl, string imageUrl, string callToActionText) =>
        practice.Ask($"Invite all friends:\n{title}\n{message}\n[{callToActionText}]").Then(ending =>
        {
            if (ending != Ending.Succeed)
                Answer(nameof(SocialAPI.android_gotAndroidInvitesFailed), $"{ending}");
            else
                ToFriends(deepLinkUrl, friends => Answer(nameof(SocialAPI.android_gotAndroidInvitesResult), string.Join(',', friends)));
        });

    /// <summary>Brings what friends have sent: links are invitations, all else gifts.</summary>
    public void checkAndroidInvites() => practice.Call(Network, "GET", "/me/apprequests", null, (_, answer) =>
    {
        var requests = Practice.Rows(answer).ToLookup(static request =>
            request.Get("data", "").Contains("://", StringComparison.Ordinal));
        foreach (var invitation in requests[true])
            Answer(nameof(SocialAPI.android_gotIncomingInviteData), $"{invitation["id"]},{invitation["data"]}");
        // A phone opens the game with it.
        if (requests[true].LastOrDefault() is { } last)
            LinkSource.get.Open(last.Get("data", ""));
        if (requests[false].Any())
            Answer(nameof(SocialAPI.android_GotRequests), Json.Write(new JsonMap
            {
                ["inbound"] = requests[false].Select(static gift => (object?)new JsonMap
                {
                    ["RequestId"] = gift["id"],
                    ["CreationTimestamp"] = gift["created"],
                    ["Sender"] = gift.Map("from")!["id"],
                    ["Data"] = gift["data"],
                }).ToList(),
            }));
    });

    // The service wraps once more what was wrapped already, and so it comes out.
    public void sendGift(string data, string description) => practice.Ask($"Send to all friends:\n{description}").Then(ending =>
    {
        if (ending == Ending.Succeed)
            ToFriends(Convert.ToBase64String(Encoding.UTF8.GetBytes(data)),
                friends => Answer(nameof(SocialAPI.android_GotGiftSent), string.Join(',', friends)));
    });

    public void sendTelegramUrl(string text) => practice.Pages.Open(text);

    public bool isAppAvailable(string package) => false;

    /// <summary>Says something as a phone would, by itself.</summary>
    public void Answer(string operation, string text) => Answered.Tell((operation, text));

    void ToFriends(string data, Action<List<string>> done) => practice.SendToAll(Network, data, done);
}
