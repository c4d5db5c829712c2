using System.Numerics;
using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>Lets icons of what was earned fly into the resources bar, a handful for any amount.</summary>
public sealed class RewardFlights : Component
{
    const string StarPlace = "StarRewardAnimationEndPoint";

    static readonly RewardType[] OfQuests = [RewardType.exp, RewardType.minerals, RewardType.redmin, RewardType.coins];

    /// <summary>Where the icons lie.</summary>
    public UIRect animationCanvas = null!;

    public UIRect expTargetPosition = null!, redminTargetPosition = null!, mineralsTargetPosition = null!, coinsTargetPosition = null!;

    /// <summary>Of which the others are copies.</summary>
    public UIRewardItem RewardItem = null!;

    public int MaxCountOfRewardWidget = 10;

    // Seconds between two icons of one flight
    public float RewardItemInterval_exp = 0.1f, RewardItemInterval_mineral = 0.1f, RewardItemInterval_redmin = 0.1f;
    public float RewardItemInterval_star = 0.2f, RewardItemInterval_coint = 0.1f;

    readonly Dictionary<RewardType, List<UIRewardItem>> inAir = Enum.GetValues<RewardType>().ToDictionary(kind => kind, _ => new List<UIRewardItem>());
    readonly Queue<UIRewardItem> idle = [];
    readonly List<Flight> flights = [];
    bool barIsTold;
    float speed = 1;

    /// <summary>The first icon has landed since something took off: the counters may begin to count.</summary>
    public News FirstLanded { get; } = new();

    public bool AreUnderWay => flights.Count > 0;

    /// <param name="from">A pixel of the screen.</param>
    /// <param name="complete">Called in any case, even when the bar is taken away or nothing is to fly.</param>
    /// <param name="landed">Called for each icon that arrives.</param>
    public void Begin(RewardType type, Vector2 from, int count, Action? complete, Action? landed)
    {
        if (!Enum.IsDefined(type))
            throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such reward.");
        barIsTold = false;
        UIRewardItem.ResetSoundPitch();
        var flight = new Flight(complete);
        flights.Add(flight);
        if (Works)
            Routines.Start(Fly(flight, type, from, Math.Clamp(count, 0, MaxCountOfRewardWidget), landed), this);
        else
            End(flight);
    }

    /// <summary>All that a quest pays, each kind from its place on the row.</summary>
    public void Begin(IRewardSource row, Action? complete)
    {
        var left = OfQuests.Length;
        foreach (var kind in OfQuests)
        {
            var (count, from) = row.RewardOf(kind);
            Begin(kind, from.MiddleOnScreen(), count, () =>
            {
                if (--left == 0)
                    complete?.Invoke();
            }, null);
        }
    }

    /// <summary>Takes all icons out of the air, and lets none follow them. What waited for them goes on.</summary>
    public void Stop()
    {
        flights.ForEach(static flight => flight.IsStopped = true);
        foreach (var items in inAir.Values)
        {
            items.ForEach(Enqueue);
            items.Clear();
        }
    }

    public void ChangeSpeed(float value) => speed = value;

    // Nothing may wait for icons that nobody sees any more. At the end of the game nobody is left who could go on.
    protected override void OnDisabled()
    {
        Stop();
        if (!App.isInstantinated || App.get.isQuit)
            return;
        foreach (var flight in flights.ToArray())
            End(flight);
    }

    IEnumerator<Wait?> Fly(Flight flight, RewardType type, Vector2 from, int count, Action? landed)
    {
        var (items, to) = (inAir[type], Target(type));
        for (var i = 0; i < count && !flight.IsStopped; i++)
        {
            var item = Dequeue();
            item.Setup(type, from, to);
            items.Add(item);
            item.AnimateJump(() => item.AnimateFly(() => Land(item, items, landed)));
            yield return Wait.Real(Interval(type));
        }
        // Whoever has launched them: two flights of one kind end together.
        while (items.Count > 0)
            yield return null;
        End(flight);
    }

    void Land(UIRewardItem item, List<UIRewardItem> items, Action? landed)
    {
        if (!barIsTold)
        {
            barIsTold = true;
            FirstLanded.Tell();
        }
        landed?.Invoke();
        // A caller may have stopped everything.
        if (items.Remove(item))
            Enqueue(item);
    }

    void End(Flight flight)
    {
        if (flights.Remove(flight))
            flight.Complete?.Invoke();
    }

    UIRewardItem Dequeue()
    {
        if (idle.TryDequeue(out var known))
            return known;
        var item = RewardItem.Object.Copy(animationCanvas.Object).Get<UIRewardItem>()!;
        item.ChangeSpeed(speed);
        return item;
    }

    void Enqueue(UIRewardItem item)
    {
        item.ResetItem();
        item.Object.Active = false;
        idle.Enqueue(item);
    }

    // Stars go to the crate that they fill; where none stands, to the player's plate.
    Vector2 Target(RewardType type) => type switch
    {
        RewardType.redmin => redminTargetPosition.MiddleOnScreen(),
        RewardType.minerals => mineralsTargetPosition.MiddleOnScreen(),
        RewardType.coins => coinsTargetPosition.MiddleOnScreen(),
        RewardType.star when LobbyPlaces.OnScreen(StarPlace) is { } crate => crate,
        _ => expTargetPosition.MiddleOnScreen(),
    };

    float Interval(RewardType type) => type switch
    {
        RewardType.exp => RewardItemInterval_exp,
        RewardType.redmin => RewardItemInterval_redmin,
        RewardType.minerals => RewardItemInterval_mineral,
        RewardType.star => RewardItemInterval_star,
        _ => RewardItemInterval_coint,
    };

    sealed class Flight(Action? complete)
    {
        public Action? Complete => complete;
        public bool IsStopped { get; set; }
    }
}
