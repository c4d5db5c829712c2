using System.Numerics;
using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>What the last battle has paid flies from the Bridge into the bar: Brass and Cogs at once, Stars a moment later.</summary>
sealed class BattleWinnings
{
    const string StartPlace = "BattleRewardAnimationStartPoint";
    const float StarsWait = 1;

    readonly ResourcesTool bar;
    readonly Vector2 from = LobbyPlaces.OnScreen(StartPlace) ?? new Vector2(Window.Width, Window.Height) / 2;
    readonly Action? complete;

    // The start counts as well, so that nothing is complete before everything has begun.
    int awaited = 1;

    /// <summary>What the player had before the last battle, until what that has paid flies home.</summary>
    public static (int Minerals, int Coins, int Stars) Before { get; private set; } = Nothing;

    static (int Minerals, int Coins, int Stars) Nothing => (-1, -1, -1);

    public static void Remember() => Before = (LibModel.Instance.VorrakMinerals, LibModel.Instance.VorrakCoins, LibModel.Instance.GetCurrentStars());

    public static void Forget() => Before = Nothing;

    /// <summary>They have landed, or been taken out of their crate.</summary>
    public static void ForgetStars() => Before = Before with { Stars = Nothing.Stars };

    BattleWinnings(ResourcesTool bar, Action? complete) => (this.bar, this.complete) = (bar, complete);

    /// <param name="starLanded">Called for each Star that arrives.</param>
    /// <param name="complete">Called once, after the last flight, or at once when nothing is to fly.</param>
    public static void FlyHome(ResourcesTool bar, Action? starLanded = null, Action? complete = null)
    {
        var (model, flight) = (LibModel.Instance, new BattleWinnings(bar, complete));
        var (minerals, coins, stars) = Before;
        Before = Nothing with { Stars = stars };
        var earned = flight.Fly(RewardType.minerals, minerals, model.VorrakMinerals) | flight.Fly(RewardType.coins, coins, model.VorrakCoins);
        // Icons that land let the bar count. Without any it shows at once what is true.
        if (!earned)
            bar.StatsChangedHandler();
        flight.FlyStars(stars, model.GetCurrentStars(), starLanded);
        flight.Arrive();
    }

    bool Fly(RewardType kind, int before, int now)
    {
        if (before < 0 || now <= before)
            return false;
        awaited++;
        bar.AnimateReward(kind, from, now - before, Arrive);
        return true;
    }

    void FlyStars(int before, int now, Action? landed)
    {
        if (before < 0 || now <= before)
        {
            ForgetStars();
            return;
        }
        awaited++;
        wzTimer.Wait(StarsWait, () => bar.AnimateReward(RewardType.star, from, now - before, () =>
        {
            ForgetStars();
            Arrive();
        }, landed));
    }

    void Arrive()
    {
        if (--awaited == 0)
            complete?.Invoke();
    }
}
