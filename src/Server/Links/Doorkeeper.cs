using System.Net;

namespace Vantorel;

/// <summary>
/// Counts who is connected, and from where. Whoever only knocks gives way to others who knock, and a stranger who has shaken hands to other such strangers:
/// those who log in find a place however many others just come. Any thread may ask.
/// </summary>
sealed class Doorkeeper(ServerLimits limits, Func<double> now)
{
    const double Hour = 3600;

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
        var guest = new Guest(link, from);
        Guest? goes;
        lock (door)
        {
            goes = Oldest(knocking, from, limits.KnocksOfAddress) ?? (knocking.Count >= limits.Sessions ? knocking.First!.Value : null);
            if (goes != null)
                knocking.Remove(goes);
            knocking.AddLast(guest);
        }
        goes?.Link.Dispose();
        return guest;
    }

    /// <summary>The handshake is through.</summary>
    /// <returns>False when there is no room for anybody.</returns>
    public bool Greet(Guest guest)
    {
        Guest? goes;
        lock (door)
        {
            // They had to give way meanwhile.
            if (!knocking.Remove(guest))
                return false;
            var isFull = strangers.Count + known.Count >= limits.Sessions;
            goes = Oldest(strangers, guest.From, limits.StrangersOfAddress) ?? (isFull ? strangers.First?.Value : null);
            if (goes != null)
                strangers.Remove(goes);
            else if (isFull)
                return false;
            strangers.AddLast(guest);
        }
        goes?.Link.Dispose();
        return true;
    }

    /// <summary>The guest has logged in, and doesn't give way any more.</summary>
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
