namespace Vantorel;

public sealed partial class SocialAPI
{
    /// <summary>Asks the server which friends play here, and for the squads that the player keeps an eye on.</summary>
    [Given]
    public sealed class GetFriendsPacket
    {
        public string? uid;
        public List<string> uids = [], fb_ids = [], gc_ids = [];
        public List<FriendsPacketProfile>? profiles_data;
        public Platforms platform;
    }

    public sealed class FriendsPacketProfile
    {
        public string? pic, name, uid;
    }

    public sealed class GetFriendsPacketResponse
    {
        public Rec[]? records;
        public SquadInfo[]? favorite_squads;

        /// <summary>The player that a friend is here.</summary>
        public sealed class Rec
        {
            public string? uid, name, gc_id, fb_id, squad_name;
            public int fame, old_fame, level, squad_id, squad_lvl;
            public SyncData.Badge? squad_badge;
        }

        public sealed class SquadInfo
        {
            public int id, total_fame, min_fame, type, members_count, lvl;
            public SyncData.Badge? badge;
            public string? name;
        }
    }

    /// <summary>Friends as the phone's plug-in tells them.</summary>
    public sealed class android_GcFriendsResponse
    {
        public android_GcFriend[]? all;
    }

    public sealed class android_GcFriend
    {
        public string? id, name, pic_url;
    }
}
