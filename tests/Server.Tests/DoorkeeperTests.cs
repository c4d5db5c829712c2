using System.Net;

namespace Vantorel.Tests;

public sealed class DoorkeeperTests
{
    const int Places = 6, Household = 2;

    readonly Doorkeeper door = new(new() { Sessions = Places, HouseholdOfAddress = Household, Links = 100 }, () => 0);

    [Theory]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2", "10.0.0.3", true, null)]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2", "10.0.0.3", true, "10.0.0.1")]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2", "10.0.0.1", false, null)]
    [InlineData("10.0.0.1 10.0.0.1 10.0.0.2 10.0.0.2 10.0.0.3 10.0.0.3", "10.0.0.4", false, null)] // households stay
    [InlineData("2001:db8::1 2001:db8::2 2001:db8::3 2001:db8:0:1::1 ::ffff:10.0.0.1 10.0.0.1", "10.0.0.4", true, "2001:db8::")]
    public void Whoever_has_taken_most_places_gives_way_when_all_are_taken(string there, string from, bool hasPlace, string? crowd)
    {
        foreach (var address in there.Split(' '))
            door.Know(Greet(address));
        Assert.Equal(hasPlace, door.HasPlace(Greet(from), out var gives));
        Assert.Equal(crowd, gives?.ToString());
    }

    Doorkeeper.Guest Greet(string from)
    {
        var guest = door.LetIn(MemoryLink.Pair().Server, IPAddress.Parse(from));
        Assert.True(door.Greet(guest));
        return guest;
    }
}
