/*
 * Checks whom the Doorkeeper admits, and which crowd of addresses must give way once all places
 * are taken. Guests come over in-memory links and pass LetIn and Greet; Know then makes them count
 * among the places, while HasPlace asks on behalf of a newcomer.
 */
using System.Net;

namespace Vantorel.Tests;

public sealed class DoorkeeperTests
{
    const int Places = 6, Household = 2;

    /// <summary>
    /// The clock stands at 0, so no time passes during a test. xUnit builds a new instance for each
    /// case, which therefore begins with an empty door.
    /// </summary>
    readonly Doorkeeper door = new(new() { Sessions = Places, HouseholdOfAddress = Household, Links = 100 }, () => 0);

    [Theory]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2", "10.0.0.3", true, null)]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2", "10.0.0.3", true, "10.0.0.1/32")]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2", "10.0.0.1", false, null)]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2 10.0.0.3 10.0.0.3", "10.0.0.4", false, null)] // households stay
    [InlineData("2001:db8::1 2001:db8::2 2001:db8::3 2001:db8:0:1::1 ::ffff:10.0.0.1 10.0.0.1", "10.0.0.4", true, "2001:db8::/64")]
    public void Whoever_has_taken_most_places_gives_way_when_all_are_taken(string there, string from, bool hasPlace, string? crowd)
    {
        foreach (var address in there.Split(' '))
            door.Know(Greet(address));
        Assert.Equal(hasPlace, door.HasPlace(Greet(from), out var gives));
        Assert.Equal(crowd, gives?.ToString());
    }

    [Fact]
    public void A_home_with_hundreds_of_lines_counts_as_four_addresses()
    {
        var door = new Doorkeeper(new() { Sessions = 20, HouseholdOfAddress = 2, NewAccountsOfAddress = 2, StrangersOfAddress = 3, Links = 100 }, () => 0);
        // Each line has its own /64 within one /48, whose limits are four times those of an
        // address: 3 becomes 12, and 2 becomes 8.
        var home = Enumerable.Range(0, 20).Select(line => Greet($"2001:db8:0:{line:x}::1", door)).ToList();
        // Twelve strangers, eight new accounts and eight places stay.
        Assert.Equal(8, home.Count(guest => guest.Link.Incoming.Completion.IsCompleted));
        Assert.Equal(8, home.Count(door.MayJoin));
        home[8..].ForEach(door.Know);
        // Twelve from the home and these eight fill all twenty places.
        Enumerable.Range(0, 8).ToList().ForEach(i => door.Know(Greet($"10.0.0.{i}", door)));
        Assert.False(door.HasPlace(Greet("2001:db8:0:77::1", door), out _));
        Assert.True(door.HasPlace(Greet("2001:db8:1::1", door), out var gives));
        Assert.Equal("2001:db8::/48", gives?.ToString());
    }

    [Fact]
    public void A_server_can_take_no_new_players_at_all()
    {
        // Zero means none, not unlimited.
        var door = new Doorkeeper(new() { NewAccountsOfAddress = 0 }, () => 0);
        Assert.False(door.MayJoin(Greet("10.0.0.1", door)));
    }

    Doorkeeper.Guest Greet(string from, Doorkeeper? other = null)
    {
        var door = other ?? this.door;
        var guest = door.LetIn(MemoryLink.Pair().Server, IPAddress.Parse(from));
        Assert.True(door.Greet(guest));
        return guest;
    }
}
