namespace Vantorel;

public sealed partial class SocialAPI
{
    /// <summary>Tells the server who the player is in the networks.</summary>
    [Given]
    public sealed class SendSocialStatusRequest
    {
        public Platforms platform;
        public string? gc_id, fb_id, xbox_id, ios_adv_id, device_id, uid, swa_id, swa_info;

        /// <summary>By the network's short name, what shows that this is so.</summary>
        public Dictionary<string, string> proofs = [];
    }

    public sealed class SendSocialStatusResponse
    {
        public string? action;
        public UserData[]? users;

        public override string ToString() => $"[SendSocialStatusResponse: action={action},users={users?.Length ?? 0}]";

        /// <summary>One of the accounts that belong to the same login in a network, as the server lists them to their owner.</summary>
        public sealed class UserData
        {
            /// <summary>Opens the account, so no log may hold it.</summary>
            public string uid = "";

            public string name = "", gc_id = "", fb_id = "";
            public int fame, level;

            /// <summary>The player is to go on as this one, unasked.</summary>
            public bool force;

            /// <summary>The name stands in for one that was never chosen.</summary>
            public bool fake_name;

            public string swa_id = "", swa_info = "";

            public override string ToString() => $"[UserData: name={name}, gc_id={gc_id}, fb_id={fb_id}, fame={fame}, level={level}, force={force}, "
                + $"fake_name={fake_name}, swa_id={swa_id}, swa_info={swa_info}]";
        }
    }
}
