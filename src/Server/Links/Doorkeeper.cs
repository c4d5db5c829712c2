using System.Net;
using System.Net.Sockets;

namespace Vantorel;

/// <summary>
/// Counts who is connected, and from where. Whoever only knocks gives way to others who knock, and a stranger who has shaken hands to other such strangers:
/// those who log in find a place however many others just come, and also when somebody has filled all places from one address. Any thread may ask.
/// </summary>
sealed class Doorkeeper(ServerLimits limits, Func<double> now)
{
    const double Hour = 3600;

    /// <summary>Links that those who play leave to whoever comes next.</summary>
    const int Spare = 32;

    /// <summary>The bits of an IPv6 address that a line has to itself, and those that a home often has, or a street.</summary>
    const int Line = 64, Site = 48;

    const long AddressesOfSite = 4;

    readonly Lock door = new();
    readonly LinkedList<Guest> knocking = [], strangers = []; // the oldest first
    readonly HashSet<Guest> known = [];
    readonly Dictionary<IPNetwork, Queue<double>> newAccounts = [];

    /// <summary>Somebody at the door.</summary>
    /// <param name="From">The nets that count as one address, or as several, the smallest first; none inside the program.</param>
    public sealed record Guest(ILink Link, IPNetwork[] From);

    /// <summary>Somebody knocks, which costs them nothing yet.</summary>
    public Guest LetIn(ILink link, IPAddress? from)
    {
        var guest = new Guest(link, NetsOf(from));
        Guest? goes;
        lock (door)
        {
            var isFull = knocking.Count >= limits.Sessions || knocking.Count + strangers.Count + known.Count >= limits.Links;
            goes = Oldest(knocking, guest, limits.KnocksOfAddress) ?? (isFull ? (knocking.First ?? strangers.First)?.Value : null);
            if (goes != null)
                _ = knocking.Remove(goes) || strangers.Remove(goes);
            knocking.AddLast(guest);
        }
        goes?.Link.Dispose();
        return guest;
    }

    /// <summary>The handshake is through.</summary>
    /// <returns>False for who had to give way meanwhile.</returns>
    public bool Greet(Guest guest)
    {
        Guest? goes;
        lock (door)
        {
            if (!knocking.Remove(guest))
                return false;
            goes = Oldest(strangers, guest, limits.StrangersOfAddress) ?? (strangers.Count >= limits.Sessions ? strangers.First!.Value : null);
            if (goes != null)
                strangers.Remove(goes);
            strangers.AddLast(guest);
        }
        goes?.Link.Dispose();
        return true;
    }

    /// <summary>Whether there is a place for somebody who logs in.</summary>
    /// <param name="crowd">When all are taken, the net from which somebody has to give way: it has most for its size, and more than any household.</param>
    public bool HasPlace(Guest guest, out IPNetwork? crowd)
    {
        crowd = null;
        lock (door)
        {
            if (known.Count < Math.Min(limits.Sessions, limits.Links - Spare))
                return true;
            var shares = known.SelectMany(static other => other.From).CountBy(static net => net)
                .ToDictionary(static net => net.Key, static net => (double)net.Value / AddressesOf(net.Key));
            var most = shares.DefaultIfEmpty().MaxBy(static net => net.Value);
            var own = guest.From.Select(net => shares.GetValueOrDefault(net) + 1.0 / AddressesOf(net)).DefaultIfEmpty(1).Max();
            if (most.Value <= Math.Max(limits.HouseholdOfAddress, own))
                return false;
            crowd = most.Key;
            return true;
        }
    }

    /// <summary>The guest has logged in.</summary>
    public void Know(Guest guest)
    {
        lock (door)
            if (strangers.Remove(guest))
                known.Add(guest);
    }

    public void Leave(Guest guest)
    {
        lock (door)
            _ = knocking.Remove(guest) || strangers.Remove(guest) || known.Remove(guest);
    }

    /// <summary>Over IPv6 each line has the second half of all its addresses to choose from, and many a home has hundreds of such lines.</summary>
    static IPNetwork[] NetsOf(IPAddress? from) =>
        from == null ? []
        : from is { IsIPv4MappedToIPv6: false, AddressFamily: AddressFamily.InterNetworkV6 } ? [NetOf(from, Line), NetOf(from, Site)]
        : [new(from.MapToIPv4(), 32)];

    static IPNetwork NetOf(IPAddress address, int bits) => new(new IPAddress([.. address.GetAddressBytes().Take(bits / 8), .. new byte[16 - bits / 8]]), bits);

    /// <summary>Of how many addresses a net may have the guests: several homes can share the larger one.</summary>
    static long AddressesOf(IPNetwork net) => net.PrefixLength == Site ? AddressesOfSite : 1;

    /// <param name="most">From one address.</param>
    static Guest? Oldest(LinkedList<Guest> guests, Guest newest, int most)
    {
        foreach (var net in newest.From)
            if (guests.Count(other => other.From.Contains(net)) >= most * AddressesOf(net))
                return guests.First(other => other.From.Contains(net));
        return null;
    }

    /// <summary>Whether this guest may have a new account.</summary>
    public bool MayJoin(Guest guest)
    {
        lock (door)
        {
            foreach (var (net, old) in newAccounts.ToList())
            {
                while (old.TryPeek(out var first) && first < now() - Hour)
                    old.Dequeue();
                if (old.Count == 0)
                    newAccounts.Remove(net);
            }
            if (guest.From.Any(net => (newAccounts.GetValueOrDefault(net)?.Count ?? 0) >= limits.NewAccountsOfAddress * AddressesOf(net)))
                return false;
            foreach (var net in guest.From)
            {
                if (!newAccounts.TryGetValue(net, out var times))
                    newAccounts[net] = times = new();
                times.Enqueue(now());
            }
            return true;
        }
    }
}
