/*
 * Merges friends who share a name into one entry, leaving out those without IsBinded.
 */
using Friend = Vantorel.SocialAPI.Friend;

namespace Vantorel;

public static class FriendsListExtensions
{
    /// <summary>Those who play here, each once: a friend may have come from several networks.</summary>
    public static List<Friend> Unique(this List<Friend> friends) =>
        [.. friends.Where(static friend => friend.IsBinded).GroupBy(static friend => friend.name).Select(Best).OfType<Friend>()];

    static Friend? Best(IEnumerable<Friend> same)
    {
        var all = same.ToList();
        if (all is [var only])
            return only;
        var (fb, gc) = (all.Find(static friend => !string.IsNullOrEmpty(friend.fb_id)), all.Find(static friend => !string.IsNullOrEmpty(friend.gc_id)));
        // The fb_id entry wins if it has a picture; otherwise the gc_id entry does, if there is
        // one. Null drops out in Unique.
        return !string.IsNullOrEmpty(fb?.pic_url) ? fb : gc ?? fb;
    }
}
