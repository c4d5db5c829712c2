using Vantorel.Engine;

namespace Vantorel;

/// <summary>The identifiers by which a device can be told from others. Phones have several; a desktop has only the game's own.</summary>
public sealed class UIDHelper : MonoSingleton<UIDHelper>
{
    /// <summary>The open identifier of a phone; empty when there is none, as the two below.</summary>
    public static string ODIN { get; set; } = "";

    /// <summary>What advertisers know an iPhone by.</summary>
    public static string IDFA { get; set; } = "";

    /// <summary>What the games of one maker know an iPhone by.</summary>
    public static string VENDOR_ID { get; set; } = "";

    /// <summary>Identifies a player who has not chosen how to be known yet. It opens their account: see <see cref="Device.Secret"/>.</summary>
    public static string ODIN2() => PlatformHelper.IPhonePlayer && VENDOR_ID != "" ? VENDOR_ID : ODIN != "" ? ODIN : Device.Secret;
}
