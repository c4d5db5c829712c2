using Vantorel.Engine;

namespace Vantorel;

/// <summary>Finds the picture of a friend by the name that he has in the game. Each is fetched once in a run.</summary>
public sealed class SocialAPI_FriendPictureLoader : MonoSingleton<SocialAPI_FriendPictureLoader>
{
    readonly Dictionary<string, Texture> pool = [];

    /// <param name="cb">Gets the picture, or nothing, and the name.</param>
    public void UpdateFriendPic(string friendName, int pic_width, int pic_height, Action<Texture?, string> cb) =>
        GetFromPoolOrDownloadFriendPhoto(friendName, pic_width, pic_height, cb);

    public void GetFromPoolOrDownloadFriendPhoto(string friendName, int pic_width, int pic_height, Action<Texture?, string> cb)
    {
        if (string.IsNullOrEmpty(friendName) || SocialAPI.get.friends.Unique().Find(friend => friend.name == friendName) is not { } friend)
            cb(null, friendName);
        else if (pool.TryGetValue(friend.ident, out var ready))
            cb(ready, friendName);
        else
            SocialAPI.get.getFriendPic(friend, pic_width, pic_height, texture =>
            {
                if (texture != null)
                    pool[friend.ident] = texture;
                cb(texture, friendName);
            });
    }

    [Given]
    public void DestroyAllPoolTextures()
    {
        foreach (var texture in pool.Values)
            texture.Dispose();
        pool.Clear();
    }
}
