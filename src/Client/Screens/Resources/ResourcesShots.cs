using System.Numerics;
using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>The bar as a new player sees it. With later moments, a victory's pay flies in.</summary>
sealed class ResourcesBarShot : ScreenShot
{
    const float Pause = 1;

    public override string Name => "screen-resources";

    protected override void Show()
    {
        var bar = OpenBar("new");
        wzTimer.Wait(Pause, () =>
        {
            var (stats, middle) = (LibModel.Instance.our_world!.Map("user")!.Map("stats")!, new Vector2(Window.Width, Window.Height) / 2);
            (stats["minerals"], stats["coins"]) = (stats.Get("minerals", 0) + 20, stats.Get("coins", 0) + 40);
            bar.AnimateReward(RewardType.minerals, middle, 20);
            bar.AnimateReward(RewardType.coins, middle, 40);
            bar.AnimateReward(RewardType.star, middle, 3);
        });
    }

    /// <summary>Shows the bar to a player who has one of the worlds that players begin with.</summary>
    internal static ResourcesTool OpenBar(string world)
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1, world);
        rules.User.displayName = "Marlow";
        var bar = new ResourcesTool(null);
        bar.SetupTool();
        return bar;
    }
}

/// <summary>A new level</summary>
sealed class LevelUpShot : ScreenShot
{
    public override string Name => "screen-level-up";

    protected override void Show()
    {
        UserInfo.Instance.level = 7;
        new LevelUpTool(null).SetupTool();
    }
}
