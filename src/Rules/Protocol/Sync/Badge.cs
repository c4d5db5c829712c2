using System.Text.Json.Serialization;

namespace Vantorel;

public partial class SyncData
{
    /// <summary>A squad's emblem, packed into six bytes; the other fields are an older form that is still read.</summary>
    public sealed class Badge
    {
        [JsonPropertyName("bp")] public string? badge_packed;
        [JsonPropertyName("dc")] public int decor_color;
        [JsonPropertyName("bc")] public int back_color;
        [JsonPropertyName("ic")] public int image_color;
        [JsonPropertyName("d")] public string? decor;
        [JsonPropertyName("b")] public string? back;
        [JsonPropertyName("i")] public string? image;

        /// <summary>The emblem of whoever has none.</summary>
        public static Badge GetDefaultBage(ConfigConstants constants) => new()
        {
            image_color = constants.badge_default_icon_color,
            image = constants.badge_default_icon_name,
            back_color = constants.badge_default_back_color,
            back = constants.badge_default_back_name,
        };
    }
}
