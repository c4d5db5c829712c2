using Vantorel.Engine;

namespace Vantorel;

public sealed partial class SocialAPI
{
    /// <summary>A friend from a network, and the player that he is here once the server has found him.</summary>
    [Given]
    public sealed class Friend
    {
        public int fame, old_fame, level;
        public string? fb_id, gc_id, tamsol_id;

        /// <summary>Has the game.</summary>
        public bool installed;

        /// <summary>The name in the network, and from then on the one in the game.</summary>
        public string? name;

        public string? tamsol_name;

        /// <summary>The server was asked for him, and has found him.</summary>
        public bool bind_attempted, IsBinded;

        public int squad_id, squad_lvl;
        public SyncData.Badge? squad_badge;
        public string? squad_name;
        public int avatar = -1;
        public Texture? pic_texture;
        public string? pic_url;

        /// <summary>By which friends are told apart.</summary>
        public string ident => fb_id + gc_id;

        public override string ToString() => $"<Friend> name: {name}, pic_texture: {pic_texture != null}, pic_url: {pic_url}, fb_id: {fb_id}, gc_id: {gc_id}, "
            + $"installed: {installed}, fame: {fame}, old_fame: {old_fame}, squad_id: {squad_id}, squad_name: {squad_name}";
    }

    /// <summary>A row of the list of friends.</summary>
    [Given]
    public sealed class PairOfFriends : IScrollItemData
    {
        public Friend? Friend1, Friend2;

        string? IScrollItemData.Name => null;
    }
}
