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

    readonly Lock door = new();
    readonly LinkedList<Guest> knocking = [], strangers = []; // the oldest first
    readonly HashSet<Guest> known = [];
    readonly Dictionary<IPAddress, Queue<double>> newAccounts = [];

    /// <summary>Somebody at the door.</summary>
    /// <param name="From">Null inside the program.</param>
    public sealed record Guest(ILink Link, IPAddress? From);

    /// <summary>Somebody knocks, which costs them nothing yet.</summary>
    public Guest LetIn(ILink link, IPAddress? from)
    {
        var guest = new Guest(link, LineOf(from));
        Guest? goes;
        lock (door)
        {
            var isFull = knocking.Count >= limits.Sessions || knocking.Count + strangers.Count + known.Count >= limits.Links;
            goes = Oldest(knocking, guest.From, limits.KnocksOfAddress) ?? (isFull ? (knocking.First ?? strangers.First)?.Value : null);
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
            goes = Oldest(strangers, guest.From, limits.StrangersOfAddress) ?? (strangers.Count >= limits.Sessions ? strangers.First!.Value : null);
            if (goes != null)
                strangers.Remove(goes);
            strangers.AddLast(guest);
        }
        goes?.Link.Dispose();
        return true;
    }

    /// <summary>Whether there is a place for somebody who logs in.</summary>
    /// <param name="crowd">When all are taken, the address from which somebody has to give way: it has most, and more than any household.</param>
    public bool HasPlace(Guest guest, out IPAddress? crowd)
    {
        crowd = null;
        lock (door)
        {
            if (known.Count < Math.Min(limits.Sessions, limits.Links - Spare))
                return true;
            var most = known.Where(static other => other.From != null).GroupBy(static other => other.From).MaxBy(static line => line.Count());
            if (most == null || most.Count() <= Math.Max(limits.HouseholdOfAddress, 1 + known.Count(other => Equals(other.From, guest.From))))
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

    /// <summary>Whoever has a line of their own counts once. Over IPv6 each gets the second half of all its addresses to choose from.</summary>
    static IPAddress? LineOf(IPAddress? from) =>
        from is { IsIPv4MappedToIPv6: true } ? from.MapToIPv4()
        : from is { AddressFamily: AddressFamily.InterNetworkV6 } ? new([.. from.GetAddressBytes().Take(8), .. new byte[8]])
        : from;

    static Guest? Oldest(LinkedList<Guest> guests, IPAddress? from, int most) =>
        from != null && guests.Count(other => from.Equals(other.From)) >= most ? guests.First(other => from.Equals(other.From)) : null;

    /// <summary>Whether this guest may have a new account.</summary>
    public bool MayJoin(Guest guest)
    {
        if (guest.From == null)
            return true;
        lock (door)
        {
            foreach (var (address, old) in newAccounts.ToList())
            {
                while (old.TryPeek(out var first) && first < now() - Hour)
                    old.Dequeue();
                if (old.Count == 0)
                    newAccounts.Remove(address);
            }
            if (!newAccounts.TryGetValue(guest.From, out var times))
                newAccounts[guest.From] = times = new();
            if (times.Count >= limits.NewAccountsOfAddress)
                return false;
            times.Enqueue(now());
            return true;
        }
    }
}
