namespace Vantorel;

public partial class SyncData
{
    /// <summary>One battle of the replay channel.</summary>
    public sealed class TVReplay : IScrollItemData
    {
        public Replay? replay;
        public AdditionalData? additional_data;
        public int view_count;
        public int sharing_count;

        // The screens fill these.
        public bool viewed;

        /// <summary>It came after the player's last visit to the channel.</summary>
        public bool new_attack;

        public bool ShowShareButton = true;

        public string? Name { get; set; }

        /// <summary>The two players' places among the best.</summary>
        public sealed class AdditionalData
        {
            public int top_blue_place;
            public int top_red_place;
        }
    }
}
