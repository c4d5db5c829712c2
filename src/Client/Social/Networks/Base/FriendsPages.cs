/*
 * Turns the pages that the friends' network has answered into one list of friends, in the order of
 * the pages. A page that is null, has no "data" or holds something other than a list there is
 * logged and passed over, so the others still count.
 */
using Friend = Vantorel.SocialAPI.Friend;

namespace Vantorel;

/// <summary>Finds friends in the pages of their network.</summary>
static class FriendsPages
{
    public static List<Friend> Read(SocialAPI_Impl_Base owner, IReadOnlyList<JsonMap?> pages)
    {
        var friends = new List<Friend>();
        foreach (var page in pages)
        {
            // Entries that are not maps drop out without a log line.
            if (page == null)
                wzLog.Warn(owner, "Data is null");
            else if (!page.TryGetValue("data", out var data))
                wzLog.Warn(owner, "Data is malformed");
            else if (data is not List<object?> list)
                wzLog.Warn(owner, "Friends array is malformed");
            else
                friends.AddRange(list.OfType<JsonMap>().Select(entry => new Friend
                {
                    name = entry.GetValueOrDefault("name") as string,
                    fb_id = entry.GetValueOrDefault("id") as string,
                    installed = entry.Get("installed", false),
                    pic_url = owner.fetchPicUrlFromUserData(entry),
                }));
        }
        return friends;
    }
}
