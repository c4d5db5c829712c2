/*
 * Checks conversions of text, bytes, timestamps, colours, enums, numbers and angles against fixed
 * values. Many cases sit where two plausible rules part, such as halves, negative numbers, ties
 * and odd lengths. The tests share no state.
 */
using System.Numerics;

namespace Vantorel.Tests;

public class ConversionTests
{
    [Fact]
    public void Texts_and_bytes_turn_into_each_other()
    {
        Assert.Equal("000fff", StringUtils.ToHexString([0, 15, 255]));
        // The odd digit at the end is dropped, and hex letters may have either case.
        Assert.Equal([0x1a, 0xB2], StringUtils.HexToByteArray("1aB2c"));
        Assert.Throws<FormatException>(() => StringUtils.HexToByteArray("xy"));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", StringUtils.GetMD5FromString("abc"));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", StringUtils.GetMD5FromString(""));
        // A lone surrogate survives only if the chars are copied as they are. UTF-8 would replace
        // it.
        Assert.Equal("a\ud800é", StringUtils.GetString(StringUtils.GetBytes("a\ud800é")));
        Assert.Equal("12034", StringUtils.GetNumbers("1.20.3b4"));
    }

    [Fact]
    public void Seconds_since_1970_are_cut_towards_zero()
    {
        Assert.Equal(1, DateTimeUtils.ConvertToTimestamp(new DateTime(1970, 1, 1, 0, 0, 1, 900)));
        // Half a second before 1970 is -0.5, which is cut to 0. Rounding down would give -1.
        Assert.Equal(0, DateTimeUtils.ConvertToTimestamp(new DateTime(1969, 12, 31, 23, 59, 59, 500)));
    }

    [Fact]
    public void Choices_keep_the_order_of_the_sequence()
    {
        string Choices(int k) => string.Join(' ', "ABC".Combinations(k).Select(c => string.Concat(c)));
        // Joined text cannot tell one empty choice from none, so the Single below settles it for k
        // = 0.
        Assert.Equal(["AB AC BC", "", ""], [Choices(2), Choices(0), Choices(4)]);
        Assert.Single("ABC".Combinations(0));
        // Both b and c have the smallest key, and the earlier one wins.
        Assert.Equal((1, 'b'), Extentions.MinBy([(3, 'a'), (1, 'b'), (1, 'c')], p => p.Item1));
        Assert.Throws<InvalidOperationException>(() => Extentions.MinBy(Array.Empty<int>(), i => i));
    }

    [Theory]
    [InlineData(1, 0, 0, 0, 1, 1)]
    [InlineData(0, 1, 0, 120, 1, 1)]
    [InlineData(0.5f, 0.5f, 0.5f, 0, 0, 0.5f)]
    [InlineData(1, 0, 0.5f, 330, 1, 1)]
    [InlineData(0.25f, 0.5f, 0.75f, 210, 0.6666667f, 0.75f)]
    public void Colours_go_to_hue_and_back(float r, float g, float b, float h, float s, float v)
    {
        var color = new Vector4(r, g, b, 0.3f);
        // HSB converts implicitly both ways. In the last case blue leads with 0.75 and the spread
        // is 0.5, so the hue is 240 + 60 * (0.25 - 0.5) / 0.5 = 210 and the saturation 0.5 / 0.75.
        HSB hsb = color;
        Assert.Equal((h, s, v, 0.3f), (MathF.Round(hsb.H, 3), hsb.S, hsb.B, hsb.A));
        Assert.True(Vector4.Distance(color, hsb) < 0.0001f);
    }

    enum Rarity { Common, Rare, Epic }

    [Theory]
    [InlineData("Epic", true, Rarity.Epic)]
    [InlineData("epic", false, Rarity.Common)]
    [InlineData(1, true, Rarity.Rare)]
    [InlineData(7, false, Rarity.Common)]
    public void Members_are_found_by_exact_name_or_number(object value, bool found, object member)
    {
        // A failed parse leaves Common, the zero member, so only the returned bool tells it from a
        // real Common.
        Assert.Equal(found, EnumUtils.TryParse(value, out Rarity rarity));
        Assert.Equal(member, rarity);
    }

    [Fact]
    public void Rounding_and_angles()
    {
        Assert.Equal([15, -5], [MathUtil.roundToNumberFloor(17.5f, 5), MathUtil.roundToNumberFloor(-0.5f, 5)]);
        // The result is what must be added to reach the nearest multiple: 7 needs -2 to get to 5,
        // 8 needs 2 to get to 10.
        Assert.Equal([-2, 2, 2, -2], [MathUtil.RoundMod(7, 5), MathUtil.RoundMod(8, 5), MathUtil.RoundMod(-7, 5), MathUtil.RoundMod(-8, 5)]);
        // Halves round to the even neighbour: 0.5 to 0, but 1.5 and 2.5 both to 2.
        Assert.True(MathUtil.Vector3RoundEqual(new(0.5f, 1.5f, 2.5f), new(0, 2, 2)));
        Assert.False(MathUtil.IsPointInBox(Vector3.Zero, new(0, 2, 0), 2));
        // The angle runs from 0 to 360 and starts at +Z, so -X is 270 and not -90.
        Assert.Equal([90, 270, 0, 180], new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ }.Select(MathUtil.AngleBetweenForwardUp));
    }
}
