using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>A row whose whole reward can fly into the bar at once.</summary>
public interface IRewardSource
{
    /// <summary>How much of a kind it pays, and the part of the row from which that flies.</summary>
    (int Count, UIRect From) RewardOf(RewardType kind);
}
