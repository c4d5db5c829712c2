using System.Numerics;
using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>Lets what a sent card pays fly from its button into the bar.</summary>
sealed class SentCardRewards
{
    /// <summary>Of each sort. While some are in the air, further cards add one.</summary>
    const int MostIcons = 5;

    readonly HashSet<RewardType> flying = [];

    /// <summary>A pixel of the screen.</summary>
    Vector2 from;

    public void BeginAt(UIRect button) => from = UICamera.get.Camera.ToScreen(button.Object.Position) is var at ? new(at.X, at.Y) : default;

    public void Fly(MapView? view, int exp, int minerals)
    {
        if (view?.ResourcesTool is not { } bar)
        {
            MapView.SendActions(true);
            return;
        }
        // The counters run when the icons arrive.
        using (BarHold.Now())
            MapView.SendActions(true);
        Fly(bar, RewardType.exp, exp);
        Fly(bar, RewardType.minerals, minerals);
    }

    void Fly(ResourcesTool bar, RewardType kind, int amount)
    {
        if (amount >= 1)
            bar.AnimateReward(kind, from, flying.Add(kind) ? Math.Min(amount, MostIcons) : 1, () => flying.Remove(kind));
    }
}
