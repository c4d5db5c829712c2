/*
 * Pins down how Int2 turns fractions into whole numbers, since the ways back differ in their
 * rules. Roundings computes a result for each case, and the theory compares it with the expected
 * vector. The rest covers overflow, long vectors and hash codes.
 */
namespace Vorrak.Tests;

public class Int2Tests
{
    static Int2 P(int x, int y) => new(x, y);

    /// <summary>
    /// (3, 5) * 0.5 is (1.5, 2.5) and goes to the even (2, 2), yet 7 / 2 is cut to 3. int.MinValue
    /// / -1, which throws in plain int division, has to stay int.MinValue here. (3, 4) is 5 long,
    /// so a length of 2 makes it (1.2, 1.6), thus (1, 2).
    /// </summary>
    public static TheoryData<string, Int2, Int2> Roundings => new()
    {
        { "to the nearest, halves to even", Int2.CreateFromDouble(2.5, -2.5), P(2, -2) },
        { "to the nearest, halves to even", Int2.CreateFromDouble(3.5, -3.5), P(4, -4) },
        { "down", Int2.CreateFromFloat(-0.5f, 1.7f, true), P(-1, 1) },
        { "not down", Int2.CreateFromFloat(2.5f, 3.5f, false), P(2, 4) },
        { "product", P(3, 5) * 0.5, P(2, 2) },
        { "whole quotient cuts", P(7, -7) / 2, P(3, -3) },
        { "by nothing", P(7, -7) / 0, P(0, 0) },
        { "smallest number by -1", P(int.MinValue, 5) / -1, P(int.MinValue, -5) },
        { "part of a way cuts", Int2.Lerp(P(0, 0), P(10, -10), 0.35f), P(3, -3) },
        { "part of a way stays on it", Int2.ClampedLerp(P(0, 0), P(10, -10), 1.5f), P(10, -10) },
        { "length", WithLength(P(3, 4), 10, false), P(6, 8) },
        { "length only cut, was shorter", WithLength(P(3, 4), 10, true), P(3, 4) },
        { "length, halves away from zero", WithLength(P(3, 4), 2, true), P(1, 2) },
        { "length of nothing", WithLength(P(0, 0), 5, false), P(0, 0) },
    };

    [Theory, MemberData(nameof(Roundings))]
    public void Every_way_back_to_whole_numbers_rounds_as_agreed(string rule, Int2 result, Int2 expected) =>
        Assert.True(expected == result, $"{rule}: {result}");

    [Fact]
    public void Numbers_wrap_and_long_ways_have_a_length_of_their_own()
    {
        Assert.Equal(P(int.MinValue, 0), P(int.MaxValue, 0) + P(1, 0));
        // The squares add up to 3,600,000,000, more than an int holds.
        Assert.Equal(60000, P(-36000, 48000).GetMagnitudeForBigValue());
        Assert.Equal((5, 4), (P(1, 2).GetHashCode(), P(2, 1).GetHashCode()));
    }

    static Int2 WithLength(Int2 vector, int length, bool cutOnly)
    {
        // SetLength works in place and gives no vector back, so the table needs this detour.
        vector.SetLength(length, cutOnly);
        return vector;
    }
}
