using Vantorel.Engine;

namespace Vantorel;

public sealed partial class SocialAPI
{
    /// <summary>Who the player is in the networks. An identifier that is null was never asked for; one that is empty belongs to nobody.</summary>
    public sealed class User
    {
        public string? fb_id, gc_id, xbox_id, swa_id;
        public string? swa_info;

        /// <summary>What the player is called in the network that he has logged in to last.</summary>
        public string? name;

        public string? xbox_name = "", gc_name = "", fb_name = "", gender = "", birthday = "";

        /// <summary>In which the player pays.</summary>
        public string? currency;

        public Texture? pic;

        public static News<User> OnUserCurrencyChangedEvent { get; } = new();

        public bool has_fb() => !string.IsNullOrEmpty(fb_id);
        public bool has_gc() => !string.IsNullOrEmpty(gc_id);
        public bool has_xbox() => !string.IsNullOrEmpty(xbox_id);
        public bool has_swa() => !string.IsNullOrEmpty(swa_id);

        /// <summary>What the player could be called here, too; empty without a network that knows him.</summary>
        public string NameForGame => (has_fb() && !string.IsNullOrEmpty(fb_name) ? fb_name : has_gc() || has_swa() ? gc_name : null) ?? "";

        // What a login has brought

        public void mergeFB(User fb_user) => (fb_id, name, fb_name, pic) = (fb_user.fb_id, fb_user.name, fb_user.name, fb_user.pic);

        public void mergeGC(User gc_user) => (gc_id, name, gc_name, pic) = (gc_user.gc_id, gc_user.name, gc_user.name, gc_user.pic);

        [Given] public void mergeXbox(User xbox_user) => (xbox_id, name, xbox_name, pic) = (xbox_user.xbox_id, xbox_user.name, xbox_user.name, xbox_user.pic);

        public void mergeSwa(User swa_user) =>
            (swa_id, name, gc_name, pic, swa_info) = (swa_user.swa_id, swa_user.name, swa_user.name, swa_user.pic, swa_user.swa_info);

        public void SetUserCurrency(string currency)
        {
            if (currency == this.currency)
                return;
            this.currency = currency;
            OnUserCurrencyChangedEvent.Tell(this);
        }

        public override string ToString() => $"<User> fb_id: {fb_id}, gc_id: {gc_id}, xbox_id: {xbox_id}, has pic: {pic != null}";
    }
}
