/*
 * Brings up purchase prompts, and the shelf of Glint packs, in a known state to be pictured. Show
 * puts in a fresh starting world and asks for store prices before it hands a bare root screen to
 * Ask, where a shot sets up its own case. The prompts come by way of Purchases and
 * BuyForSpiceTool, as in play, so which dialog appears depends on what the starting world holds
 * and what Have has written over it.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>What a player reads who buys something, or who can't.</summary>
abstract class BuyingShot : ScreenShot
{
    protected static RulesContext Rules => RulesContext.Client;

    protected sealed override void Show()
    {
        Rules.Model.world = Rules.Model.our_world = StartingWorld.Make(Rules.Config, 1, "new");
        Payments.get.requestPriceForItemsWithIapCodes();
        Ask(new Screen());
    }

    protected abstract void Ask(ToolBase screen);

    protected static void Have(string section, string thing, string name, int value)
    {
        Rules.Model.Set(section, thing, name, value);
        Rules.Model.Commit(clear: true, saveChangesToApply: false);
    }

    sealed class Screen() : ToolBase(null);
}

/// <summary>A raise that the player can't pay</summary>
sealed class MissingBrassShot : BuyingShot
{
    const int Stilter = 150005;

    public override string Name => "screen-missing-brass";

    protected override void Ask(ToolBase screen)
    {
        // The offer of Brass appears only if the command is refused and GetInsufficientResource
        // names minerals; a refusal for another reason shows a plain message instead.
        Have("vx_techs", $"{Stilter}", "level", 5);
        Have("vx_techs", $"{Stilter}", "count", 100);
        screen.ExecuteActionWithChecksAndPrompts(new VorrakUpgradeTechAction(Rules, Stilter));
    }
}

/// <summary>
/// Confirm skips its question when TryOut has already left a refusal, so this leads straight to
/// what is missing. A player who could pay would be asked whether they are sure.
/// </summary>
sealed class MissingCogsShot : BuyingShot
{
    const string Place = "4";

    public override string Name => "screen-missing-cogs";

    protected override void Ask(ToolBase screen)
    {
        Have("vx_pack_shop", Place, "code", 107);
        Have("vx_pack_shop", Place, "count", 10);
        Have("vx_pack_shop", Place, "price", 100);
        screen.ExecuteBuyPackFromShopWithPrompt(new(Rules, Place));
    }
}

sealed class MissingGlintsShot : BuyingShot
{
    public override string Name => "screen-missing-glints";

    /// <summary>
    /// Unless the store gives away, packs smaller than the deficit drop out: 249 goes, 250 stays.
    /// </summary>
    protected override void Ask(ToolBase screen) => screen.ShowBuySpiceDialog(new(250, ResourceType.redmin));
}

sealed class SureShot : BuyingShot
{
    public override string Name => "screen-buy-brass";

    protected override void Ask(ToolBase screen) => screen.ExecuteBuyMineralsFromShopWithPrompt(new(Rules, 1));
}

sealed class PayingShot : BuyingShot
{
    public override string Name => "screen-buy-glints";

    protected override void Ask(ToolBase screen)
    {
        screen.AddBuyForSpiceTool().SubscribeBuyRedmin();
        // Telling the news directly, without BuyRedmin, starts no purchase and leaves
        // CurrentObjectCode alone.
        BuyRedminHelper.BeforePurchaseEvent.Tell();
    }
}

/// <summary>The packs of Glints as they lie on their shelf</summary>
sealed class GlintShelfShot : BuyingShot
{
    public override string Name => "glint-shelf";

    protected override void Ask(ToolBase screen)
    {
        var shop = new ShopData();
        ShopBundles.AddShopRedmin(shop);
        foreach (var (i, pack) in shop.redmins.Index())
        {
            var row = ArenaObjectsPool.get.request_object(nameof(UIArenaShopRedminWidget))!.Get<UIArenaShopRedminWidget>()!;
            row.Object.SetParent(Scene.Tagged(UIFormManager.MAIN_CANVAS), keepWorld: false);
            // Three to a row, 189 apart and centred on 0, with rows 240 apart: i = 4 gives x = 0,
            // y = -120.
            row.rectTransform.AnchoredPosition = new(i % 3 * 189 - 189, i / 3 * -240 + 120);
            row.RefreshBase(pack);
            row.Selected = i == 1;
        }
    }
}
