using System.Net;

namespace Vantorel;

/// <summary>
/// Counts who is connected, and from where. Strangers cost little and give way: those who log in find a place however many others only knock.
/// Any thread may ask.
/// </summary>
sealed class Doorkeeper(ServerLimits limits, Func<double> now)
{
    const double Hour = 3600;

    readonly Lock door = new();
    readonly LinkedList<Guest> strangers = []; // the oldest first
    readonly Dictionary<IPAddress, Queue<double>> newAccounts = [];
    int sessions;

    /// <summary>Somebody at the door.</summary>
    /// <param name="from">Null inside the program.</param>
    public sealed class Guest(ILink link, IPAddress? from)
    {
        public ILink Link { get; } = link;
        public IPAddress? From { get; } = from;
        internal bool IsKnown { get; set; }
    }

    /// <returns>Null when there is no room for anybody.</returns>
    public Guest? LetIn(ILink link, IPAddress? from)
    {
        var guest = new Guest(link, from);
        Guest? goes;
        lock (door)
        {
            var neighbours = strangers.Where(other => from != null && from.Equals(other.From)).ToList();
            goes = neighbours.Count >= limits.StrangersOfAddress ? neighbours[0] : sessions >= limits.Sessions ? strangers.FirstOrDefault() : null;
            if (goes != null)
                Forget(goes);
            else if (sessions >= limits.Sessions)
                return null;
            sessions++;
            strangers.AddLast(guest);
        }
        goes?.Link.Dispose();
        return guest;
    }

    /// <summary>The guest has logged in, and doesn't give way any more.</summary>
    public void Know(Guest guest)
    {
        lock (door)
            if (strangers.Remove(guest))
                guest.IsKnown = true;
    }

    public void Leave(Guest guest)
    {
        lock (door)
            Forget(guest);
    }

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

    void Forget(Guest guest)
    {
        if (strangers.Remove(guest) || guest.IsKnown)
            sessions--;
        guest.IsKnown = false;
    }
}
