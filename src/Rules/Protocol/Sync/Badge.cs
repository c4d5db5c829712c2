using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorel;

public partial class SyncData
{
    /// <summary>
    /// A squad's emblem: border, icon and background out of atlases of sixteen, and the icon's colour, in six bytes of Base64.
    /// The other fields are an older form that is still read.
    /// </summary>
    public sealed class Badge
    {
        public const int ITEMS_PER_ATLAS = 16;

        const int PackedBytes = 6;

        /// <summary>Null for an emblem in the older form.</summary>
        [JsonPropertyName("bp")] public string? badge_packed;

        [JsonPropertyName("dc")] public int decor_color;
        [JsonPropertyName("bc")] public int back_color;
        [JsonPropertyName("ic")] public int image_color;
        [JsonPropertyName("d")] public string? decor;
        [JsonPropertyName("b")] public string? back;
        [JsonPropertyName("i")] public string? image;

        /// <summary>The places in the packed text. A pick has the atlas in its high half and the item in its low one.</summary>
        enum Place { Border, Icon, Back, Red, Green, Blue }

        [JsonIgnore] public int BorderIndex { get => Item(Place.Border); set => SetItem(Place.Border, value); }
        [JsonIgnore] public int BorderAtlas { get => Atlas(Place.Border); set => SetAtlas(Place.Border, value); }
        [JsonIgnore] public int IconIndex { get => Item(Place.Icon); set => SetItem(Place.Icon, value); }
        [JsonIgnore] public int IconAtlas { get => Atlas(Place.Icon); set => SetAtlas(Place.Icon, value); }
        [JsonIgnore] public int BackIndex { get => Item(Place.Back); set => SetItem(Place.Back, value); }
        [JsonIgnore] public int BackAtlas { get => Atlas(Place.Back); set => SetAtlas(Place.Back, value); }

        public (byte Red, byte Green, byte Blue) IconColor => Bytes() is [_, _, _, var red, var green, var blue, ..] ? (red, green, blue) : default;

        public void SetColor(byte red, byte green, byte blue)
        {
            var bytes = Bytes();
            badge_packed = Convert.ToBase64String([bytes[0], bytes[1], bytes[2], red, green, blue]);
        }

        /// <summary>Takes one of the configured colours; the nearest end when there is none of that number.</summary>
        public void UpdateColorByIndex(ConfigConstants constants, int index)
        {
            if (constants.badge_icon_colors is { Count: > 0 } colors
                && colors[Math.Clamp(index, 0, colors.Count - 1)].Split('.') is [var red, var green, var blue])
                SetColor(Number(red), Number(green), Number(blue));

            static byte Number(string text) => byte.Parse(text, CultureInfo.InvariantCulture);
        }

        public void NextColor(ConfigConstants constants) =>
            UpdateColorByIndex(constants, ColorIndex(constants) + 1 is var next && next < Count(constants) ? next : 0);

        public void PreviousColor(ConfigConstants constants) =>
            UpdateColorByIndex(constants, ColorIndex(constants) is > 0 and var present ? present - 1 : int.MaxValue);

        // These numbers count through all atlases.
        public void UpdateIconByIndex(int i) => Set(Place.Icon, i);
        public void UpdateBorderByIndex(int i) => Set(Place.Border, i);
        public void UpdateBackByIndex(int i) => Set(Place.Back, i);

        // The next item and the one before go round through the atlases that there are.
        public void NextIcon(int atlases) => Step(Place.Icon, 1, atlases);
        public void PreviousIcon(int atlases) => Step(Place.Icon, -1, atlases);
        public void NextBorder(int atlases) => Step(Place.Border, 1, atlases);
        public void PreviousBorder(int atlases) => Step(Place.Border, -1, atlases);
        public void NextBack(int atlases) => Step(Place.Back, 1, atlases);
        public void PreviousBack(int atlases) => Step(Place.Back, -1, atlases);

        /// <summary>Where an item lies in its atlas of four by four, in shares of the atlas.</summary>
        public static (float X, float Y, float Width, float Height) GetUVByIndex(int item)
        {
            const int side = 4;
            const float share = 1f / side;
            return (item % side * share, Math.Clamp(item / side, 0, side) * share, share, share);
        }

        /// <summary>The emblem of whoever has none.</summary>
        public static Badge GetDefaultBage(ConfigConstants constants) => new()
        {
            image_color = constants.badge_default_icon_color,
            image = constants.badge_default_icon_name,
            back_color = constants.badge_default_back_color,
            back = constants.badge_default_back_name,
        };

        public static Badge GetPirateBadge(ConfigConstants constants)
        {
            var badge = GetDefaultBage(constants);
            badge.image = constants.pirate_bage_icon_name;
            return badge;
        }

        /// <summary>A copy of the older form's icon and background.</summary>
        public static Badge CreateCloneBage(Badge source) =>
            new() { image_color = source.image_color, image = source.image, back_color = source.back_color, back = source.back };

        /// <summary>The emblem that a packed text holds; an empty one for no text.</summary>
        public static Badge Unpack(string? packed) => new() { badge_packed = string.IsNullOrEmpty(packed) ? null : packed };

        /// <summary>Only the older form counts: two packed emblems are told apart by their texts.</summary>
        public override bool Equals(object? obj) =>
            obj is Badge other
                && (decor, back, image, decor_color, back_color, image_color) ==
                (other.decor, other.back, other.image, other.decor_color, other.back_color, other.image_color);

        public override int GetHashCode() => HashCode.Combine(decor, back, image, decor_color, back_color, image_color);

        // Another player's program may have sent anything: what cannot be read is an emblem of zeros.
        byte[] Bytes()
        {
            var bytes = new byte[Math.Max(PackedBytes, badge_packed?.Length ?? 0)];
            if (badge_packed == null || !Convert.TryFromBase64String(badge_packed, bytes, out var count) || count < PackedBytes)
                Array.Clear(bytes);
            return bytes;
        }

        int Item(Place place) => Bytes()[(int)place] & 0x0F;

        int Atlas(Place place) => Bytes()[(int)place] >> 4;

        void SetItem(Place place, int item) => Set(place, Atlas(place) << 4 | item & 0x0F);

        void SetAtlas(Place place, int atlas) => Set(place, atlas << 4 | Item(place));

        void Set(Place place, int value)
        {
            var bytes = Bytes();
            bytes[(int)place] = (byte)value;
            badge_packed = Convert.ToBase64String(bytes, 0, PackedBytes);
        }

        void Step(Place place, int by, int atlases)
        {
            var items = Math.Max(atlases, 1) * ITEMS_PER_ATLAS;
            Set(place, (Bytes()[(int)place] + by + items) % items);
        }

        int ColorIndex(ConfigConstants constants)
        {
            var (red, green, blue) = IconColor;
            return constants.badge_icon_colors?.IndexOf($"{red}.{green}.{blue}") ?? -1;
        }

        static int Count(ConfigConstants constants) => constants.badge_icon_colors?.Count ?? 0;
    }
}
