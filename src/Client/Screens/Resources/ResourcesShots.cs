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
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        rules.User.displayName = "Marlow";
        App.get.UpdateUserInfo();
        var bar = new ResourcesTool(null);
        bar.SetupTool();
        wzTimer.Wait(Pause, () =>
        {
            var (stats, middle) = (rules.Model.our_world.Map("user")!.Map("stats")!, new Vector2(Window.Width, Window.Height) / 2);
            (stats["minerals"], stats["coins"]) = (stats.Get("minerals", 0) + 20, stats.Get("coins", 0) + 40);
            bar.AnimateReward(RewardType.minerals, middle, 20);
            bar.AnimateReward(RewardType.coins, middle, 40);
            bar.AnimateReward(RewardType.star, middle, 3);
        });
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
