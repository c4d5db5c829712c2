/*
 * Checks a Mersenne Twister against published outputs and against a second implementation written
 * out here. Other tests count draws with a twin of the same seed: if both give the same number
 * afterwards, both have drawn equally often. One draw more or less would shift each later number.
 */
namespace Vantorel.Tests;

public class MersenneTwisterTests
{
    [Fact]
    public void The_default_seed_gives_the_published_outputs()
    {
        var random = new MersenneTwister();
        Assert.Equal([876359936u, 1965004871u, 1393879085u], [random.NextUInt(), random.NextUInt(), random.NextUInt()]);
        random = new MersenneTwister(5489);
        // Seed 5489 is the default. The first output, 876359936, is 0.204 of 2^32, which gives 20
        // out of 100.
        Assert.Equal([20, 45, 32, 15, 66], Enumerable.Range(0, 5).Select(_ => random.Next(100)));
    }

    // Seed 1 begins 1, 69069, 475559465; the outputs past 624 prove that the state is renewed.
    [Fact]
    public void The_state_is_renewed_as_a_second_implementation_renews_it()
    {
        var state = new uint[624];
        state[0] = 1;
        // The product wraps at 2^32: 69069 squared is 4770526761, which leaves 475559465.
        for (var i = 1; i < 624; i++)
            state[i] = 69069 * state[i - 1];
        Assert.Equal(475559465u, state[2]);
        var random = new MersenneTwister(1);
        // Each word is renewed just before it is read. That equals renewing all 624 at once, since
        // the words it needs from past the end are already new. 2000 outputs take more than three
        // rounds.
        for (var n = 0; n < 2000; n++)
        {
            var i = n % 624;
            var y = (state[i] & 0x80000000) | (state[(i + 1) % 624] & 0x7FFFFFFF);
            state[i] = state[(i + 397) % 624] ^ (y >> 1) ^ ((y & 1) * 0x9908B0DF);
            var z = state[i];
            z ^= z >> 11;
            z ^= (z << 7) & 0x9D2C5680;
            z ^= (z << 15) & 0xEFC60000;
            Assert.Equal(z ^ (z >> 18), random.NextUInt());
        }
    }

    [Fact]
    public void Calls_with_one_possible_answer_draw_nothing()
    {
        var random = new MersenneTwister(7);
        var twin = new MersenneTwister(7);
        random.Next(0);
        random.Next(1);
        random.Next(7, 7);
        Assert.Throws<ArgumentOutOfRangeException>(() => random.Next(-1));
        Assert.Throws<ArgumentOutOfRangeException>(() => random.Next(int.MinValue, int.MaxValue));
        Assert.Throws<ArgumentOutOfRangeException>(() => random.NextUInt(5, 5));
        // Any draw above, even one before an exception, would make the twins differ here.
        Assert.Equal(twin.NextUInt(), random.NextUInt());
    }

    [Fact]
    public void Each_byte_and_each_range_draws_once()
    {
        var random = new MersenneTwister(3);
        var twin = new MersenneTwister(3);
        // Each byte uses up a whole output, so three bytes cost the twin three calls.
        random.NextBytes(new byte[3]);
        for (var i = 0; i < 3; i++)
            twin.NextUInt();
        var y = twin.NextUInt();
        Assert.Equal((uint)(10 + y / (4294967295.0 / 90)), random.NextUInt(10, 100));
        Assert.Equal(0u, random.NextUInt(0));
        // NextUInt(0) can only answer 0 but still draws, unlike Next(0), so the twin has to draw
        // as well.
        twin.NextUInt();
        Assert.Equal(twin.Next(int.MaxValue), random.Next());
    }

    [Fact]
    public void What_the_platform_adds_to_its_generators_is_seeded_too()
    {
        var (a, b) = (new MersenneTwister(9), new MersenneTwister(9));
        // Equal results need each of these calls to draw from the seeded state.
        Assert.Equal((a.NextInt64(), a.NextSingle(), a.Next(10, 1000)), (b.NextInt64(), b.NextSingle(), b.Next(10, 1000)));
    }
}
