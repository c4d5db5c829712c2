using System.Numerics;
using Vantorel.Engine;
using static Vantorel.GlobalConstants;
using Box = Vantorel.UIFormMessageBox;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>
/// Runs one command that costs something: asks whether the player is sure, offers to buy what is missing, and tells the screen that sent it how it ended.
/// Screens reach it through <see cref="Purchases"/>. It goes when its work is done.
/// </summary>
public sealed class BuyForSpiceTool(MapView? view) : PurchasingTool(view)
{
    const int MAX_RESOURCES_REWARD_ITEMS_TO_ANIMATE = 10;

    Errand errand;
    Question? question;

    /// <summary>What the player could not pay.</summary>
    ActionBase? refused;

    PriceGuard guard;

    /// <summary>What the player lacks of the premium currency.</summary>
    CostValueType? redminDeficit;

    /// <summary>Where a bundle was chosen: from there it flies into the bar.</summary>
    Vector2 chosenAt;

    /// <summary>This tool holds the bar back, which therefore goes on at the latest when the tool goes.</summary>
    readonly BarHold barHold = new();

    /// <summary>The store has declined; the tool stays until the player has read it.</summary>
    bool hasFailed;

    static RulesContext Rules => RulesContext.Client;

    /// <summary>Runs the command, or says what is missing for it.</summary>
    /// <param name="cb">Called with the parameter after a success.</param>
    public void ExecuteActionWithChecksAndPromptsInternal(ActionBase? action, Action<object?>? cb, object? param, Action? actionFailedCallback) =>
        Run(new(action, cb, param, actionFailedCallback));

    public void BuyWhatIsMissingInternal(ActionBase action, Action bought)
    {
        errand = new(null, _ => bought(), null, null);
        OfferMissing(action);
    }

    public void ExecuteBuyPackFromShopWithPromptInternal(VorrakBuyPackAction action, Action<object?>? cb, object? param, Action? actionFailedCallback)
    {
        action.TryOut();
        var price = action.RedminsNeeded >= 1 || action.CoinsNeeded < 1
            ? new CostValueType(Math.Max(action.RedminsNeeded, 0), ResourceType.redmin)
            : new CostValueType(action.CoinsNeeded, ResourceType.coins);
        var place = StringUtils.TextForm(action.Parameters["pack_id"]);
        var name = Packs.Instance.GetPackName(Rules.Model.Ours.CrateOnSale(place).Code, withArena: false);
        Confirm(new(action, cb, param, actionFailedCallback), L10N.Format(DialogStrings.BuyFormatQuestion, [name]), Tag(price), price.Type);
    }

    public void ExecuteOpenPackWithPromptInternal(
        VorrakClickOnHarvesterPackAction action, Action<object?>? cb, object? param, Action? actionFailedCallback)
    {
        action.TryOut();
        var crate = Packs.Instance.GetPackCode(StringUtils.TextForm(action.Parameters["pack_id"]));
        var question = L10N.Format(DialogStrings.OpenFormatQuestion, [Packs.Instance.GetPackName(crate, withArena: false)]);
        Confirm(new(action, cb, param, actionFailedCallback), question, L10N.ToDigitNumber(action.RedminsNeeded));
    }

    public void ExecuteBuyMineralsFromShopWithPromptInternal(
        VorrakBuyMineralsAction action, Action<object?>? cb, object? param, Action? actionFailedCallback) =>
        ConfirmBundle(new(action, cb, param, actionFailedCallback), "vorrak_minerals", ResourceType.minerals);

    public void ExecuteBuyCoinsFromShopWithPromptInternal(
        VorrakBuyCoinsAction action, Action<object?>? cb, object? param, Action? actionFailedCallback) =>
        ConfirmBundle(new(action, cb, param, actionFailedCallback), "vorrak_coins", ResourceType.coins);

    /// <summary>Buys just so much Brass as the command says.</summary>
    [Given]
    public void ExecuteBuyMineralsWithPromptInternal(
        VorrakBuyMineralsAnyAction action, Action<object?>? cb, object? param, Action? actionFailedCallback)
    {
        action.TryOut();
        errand = new(null, cb, param, actionFailedCallback);
        Ask(DialogStrings.AreYouSure, ForGlints(Count(new(action.Amount, ResourceType.minerals))), Plain(action.RedminsNeeded), action, ResourceType.redmin);
    }

    public void ExecuteBuySpecialOfferInternal(
        VorrakBuySpecialOfferNotIAPAction action, Action<object?>? cb, object? param, Action? actionFailedCallback)
    {
        action.TryOut();
        var code = StringUtils.TextForm(action.Parameters["item_code"]);
        var offer = Rules.Config.GetVorrakRedminItem(code);
        var resource = EnumUtils.TryParse<ResourceType>(offer?.Get("BuyForResource", "") ?? "", out var named) ? named : ResourceType.redmin;
        var errand = new Errand(action, cb, param, actionFailedCallback);
        // For Brass nobody is asked twice.
        if (resource == ResourceType.minerals)
            Run(errand);
        else
            Confirm(errand, L10N.Format(DialogStrings.BuySpecialOfferDialogFormat, [L10N.GetSpecialOfferItemName(code)]),
                Tag(new(offer?.Get("Cost", 0) ?? 0, resource)), ResourceType.none);
    }

    public void ExecuteBuyNewCardOfferWithPromptInternal(
        VorrakBuyNewCardOfferAction action, Action<object?>? cb, object? param, Action? actionFailedCallback)
    {
        action.TryOut();
        var card = StringUtils.TextForm(action.Parameters["card"]);
        var offer = Rules.Config.GetNewCardOfferConfigByCode(Plain(Rules.Model.Ours.NewCard(card).OfferCode));
        var cards = L10N.Format(DialogStrings.NewCardXCountFormat, [L10N.GetCardName(card, null), L10N.ToDigitNumber(offer?.Get("CardsCount", 0) ?? 0)]);
        Confirm(new(action, cb, param, actionFailedCallback), ForGlints(cards), Plain(action.RedminsNeeded));
    }

    /// <summary>Tells the player how much of the premium currency is missing, and where it comes from: from playing, or from a store that sells it.</summary>
    public void ShowBuySpiceDialogInternal(CostValueType res)
    {
        if (Payments.get.Store.GivesAway)
        {
            AddMessageBoxTool(
                box =>
                {
                    box.SetMessage(Box.ButtonsSetup.Yes, L10N.Format(DialogStrings.NotEnoughFormat, [Count(res)]), DialogStrings.RedminHint);
                    box.SetupButtonsTexts(DialogStrings.Ok, "");
                },
                yes: _ => Destroy(), no: _ => Destroy());
            return;
        }
        redminDeficit = res;
        AskForMissing(res, DialogStrings.EnterShop, null);
    }

    /// <summary>Shows the open question anew.</summary>
    [Given]
    public void UpdateFormBuyForSpice()
    {
        if ((ChildTool as MessageBoxTool)?.GetForm<Box>() is { } box)
            UpdateMessageBox(box);
    }

    public override void AfterBuyRedmin(bool success, string error, string user_error_code, Changes? credited)
    {
        base.AfterBuyRedmin(success, error, user_error_code, credited);
        barHold.End();
        hasFailed = !success;
        if (!success)
            return;
        LetFly(RewardType.redmin);
        Destroy();
    }

    public override void ErrorBuyRedmin()
    {
        base.ErrorBuyRedmin();
        if (BuyRedminSubscribed)
            return;
        ShowMessage(DialogStrings.PurchaseProcessErrorMessage);
        Destroy();
    }

    public override void OnChildRemoved()
    {
        if (hasFailed)
            Destroy();
    }

    /// <summary>Whoever asked hears of every end. The screen may open another one at once, so this one goes first.</summary>
    protected override void Ended()
    {
        UnsubscribeBuyRedmin();
        barHold.Dispose();
        var unfinished = errand;
        errand = default;
        unfinished.Failed?.Invoke();
        // What was bought on the way may have landed while the screen behind held the bar.
        if (unfinished != default && View.Alive())
            View.ResourcesTool?.CatchUp();
    }

    void Run(Errand next)
    {
        errand = next;
        if (next.Action is not { } action)
        {
            Complete();
            return;
        }
        action.UpdateAtParameter();
        if (ExecuteAction(action, showMessage: false))
        {
            MapView.SendActions(true);
            Complete();
            return;
        }
        OfferMissing(action);
    }

    /// <summary>For a command that has been refused. Where nothing is missing, the player reads why.</summary>
    void OfferMissing(ActionBase action)
    {
        refused = action;
        switch (action.GetInsufficientResource())
        {
            case { Type: ResourceType.redmin } when Feature.PurchasesSwitchedOff:
                ShowMessage(ActionsErrorsCodes.GetLocalizedValue("not enough redmins"), MessageDetailsType.Critical);
                Destroy();
                break;
            case { Type: ResourceType.redmin } missing:
                ShowBuySpiceDialogInternal(missing);
                break;
            case { Type: ResourceType.minerals } missing:
                OfferMissing(missing, new VorrakBuyMineralsAnyAction(Rules, missing.Value));
                break;
            case { } missing:
                OfferMissing(missing, new VorrakBuyCoinsAnyAction(Rules, missing.Value));
                break;
            default:
                ShowMessage(action.Result, MessageDetailsType.Critical);
                Destroy();
                break;
        }
    }

    void Complete()
    {
        var finished = errand;
        errand = default;
        Destroy();
        finished.Done?.Invoke(finished.Param);
    }

    void OfferMissing(CostValueType missing, ActionBase purchase)
    {
        purchase.TryOut();
        AskForMissing(missing, Plain(purchase.RedminsNeeded), purchase);
    }

    void AskForMissing(CostValueType missing, string button, ActionBase? purchase)
    {
        var amount = Count(missing);
        Ask(L10N.Format(DialogStrings.NotEnoughFormat, [amount]), L10N.Format(DialogStrings.WantToBuyResourceQuestionFormatR7, [amount]),
            button, purchase, missing.Type);
    }

    void ConfirmBundle(Errand errand, string section, ResourceType resource)
    {
        errand.Action!.TryOut();
        var amount = Rules.Config.Value<JsonMap>(section, StringUtils.TextForm(errand.Action.Parameters["id"]))?.Get("amount", 0) ?? 0;
        Confirm(errand, ForGlints(Count(new(amount, resource))), Plain(errand.Action.RedminsNeeded));
    }

    /// <summary>Asks before the command runs. One that would be refused goes on at once, to say what is wrong.</summary>
    void Confirm(Errand sure, string message, string price, ResourceType about = ResourceType.redmin)
    {
        if (sure.Action!.Result != "")
        {
            Run(sure);
            return;
        }
        errand = sure with { Action = null };
        Ask(DialogStrings.AreYouSure, message, price, sure.Action, about);
    }

    /// <param name="purchase">What a yes runs.</param>
    void Ask(string title, string message, string button, ActionBase? purchase, ResourceType about)
    {
        question = new(title, message, button, purchase, about, purchase?.RedminsNeeded ?? 0);
        guard.Close();
        AddMessageBoxTool(box =>
        {
            UpdateMessageBox(box);
            // Until then keys press whatever lies behind it.
            Subscribe(box.FormOpenedEvent, () => guard.Close());
        }, yes: _ => BuyForSpiceHandler(), close: _ => Destroy(), destroyOnYes: false);
    }

    void UpdateMessageBox(Box box)
    {
        var (title, message, button, purchase, about, _) = question!;
        box.SetMessage(Box.ButtonsSetup.YesClose, title, message, messageIconType: about == ResourceType.redmin ? ResourceType.none : about);
        // A price of several currencies brings its own icon.
        box.SetupYesButtonCost(button, button.Contains("sprite") ? ResourceType.none : ResourceType.redmin, checkEnoughResourcesFontStyle: true);
        var shop = new ShopData();
        if (about == ResourceType.redmin && redminDeficit is { Value: not 0 } deficit)
        {
            PromptOffers.RemoveNotActualRedminsItemsCalcBenefitPercents(shop, deficit.Value);
            Offer<UIBuyRedminsWidget>(box, shop, BuyRedminsWidgetClickedHandler);
        }
        else if (about == ResourceType.minerals && purchase is VorrakBuyMineralsAnyAction minerals)
        {
            PromptOffers.RemoveNotActualMineralsItemsCalcBenefitPercents(shop, minerals.Amount);
            Offer<UIMineralsOfferWidget>(box, shop,
                bundle => BuyBundle(bundle, new VorrakBuyMineralsAction(Rules, bundle.Data!.Code), RewardType.minerals));
        }
        else if (about == ResourceType.coins && purchase is VorrakBuyCoinsAnyAction coins)
        {
            PromptOffers.RemoveNotActualCoinsItemsCalcBenefitPercents(shop, coins.Amount);
            Offer<UICoinsOfferWidget>(box, shop, bundle => BuyBundle(bundle, new VorrakBuyCoinsAction(Rules, bundle.Data!.Code), RewardType.coins));
        }
    }

    void Offer<T>(Box box, ShopData shop, Action<UIBundleWidget> chosen) where T : UIBundlesWidget
    {
        if (box.Contents.Get<T>() is not { } offer)
            return;
        offer.RefreshBase(shop);
        Subscribe(offer.OnItemClicked, chosen);
        // Where a bundle costs no more than just what is missing, nobody is asked to buy that.
        var isDear = Array.Exists(offer.Items, bundle => bundle.Object.Active && bundle.Data!.Cost.Value <= question!.Glints);
        offer.JustMissing?.Object.Active = !isDear;
        if (isDear)
            box.ButtonsMode = Box.ButtonsSetup.Close;
    }

    /// <summary>Buys a pack in the store. What the player wanted it for waits until they ask again.</summary>
    void BuyRedminsWidgetClickedHandler(UIBundleWidget pack)
    {
        if (BuyRedminSubscribed || guard.Stops())
            return;
        chosenAt = pack.rectTransform.MiddleOnScreen();
        SubscribeBuyRedmin();
        barHold.Begin();
        BuyRedminHelper.BuyRedmin(pack.Data!.Code);
    }

    /// <summary>Buys more than is missing, then goes on with what it is needed for.</summary>
    void BuyBundle(UIBundleWidget bundle, ActionBase purchase, RewardType reward)
    {
        if (guard.Stops())
            return;
        chosenAt = bundle.rectTransform.MiddleOnScreen();
        barHold.Begin();
        Buy(purchase, bought: () =>
        {
            LetFly(reward);
            barHold.End();
        });
        barHold.End();
    }

    void LetFly(RewardType reward) => View?.ResourcesTool?.AnimateReward(reward, chosenAt, MAX_RESOURCES_REWARD_ITEMS_TO_ANIMATE);

    void BuyForSpiceHandler()
    {
        if (guard.Stops())
            return;
        if (question!.Purchase is not { } purchase)
        {
            Destroy();
            OpenBuySpice();
            return;
        }
        // Whoever has been to the shop meanwhile may lack nothing any more.
        refused?.UpdateAtParameter();
        if (refused?.TryOut() == "")
        {
            Run(errand);
            return;
        }
        // It happens now. Meanwhile shelves may have been filled anew, and a sale or the offer itself may have ended.
        purchase.UpdateAtParameter();
        purchase.TryOut();
        if (purchase.Result == "" && purchase.RedminsNeeded > question.Glints)
        {
            ShowMessage(ShopStrings.PriceHasChanged);
            Destroy();
            return;
        }
        Buy(purchase);
    }

    /// <summary>Buys what was asked about, then goes on with what the screen wants.</summary>
    void Buy(ActionBase purchase, Action? bought = null)
    {
        if (ExecuteAction(purchase, showMessage: false))
        {
            MapView.SendActions(true);
            bought?.Invoke();
            Run(errand);
        }
        else if (purchase.GetInsufficientResource() != null)
        {
            Run(errand with { Action = purchase });
        }
        else
        {
            ShowMessage(purchase.Result);
            Destroy();
        }
    }

    // From a page of the shop it leads back to the shop.
    void OpenBuySpice() => (FindParentToolInHierarchy<ArenaShopTool>() ?? (View?.ActiveTool ?? ParentTool)?.GetLatestChildOrOurself())
        ?.AddArenaShopChildTool(ShopMode.redmin, redminDeficit);

    static string Count(CostValueType amount) => L10N.GetPluralOfResorceTypeEnum(amount.Value, amount.Type);

    static string ForGlints(string what) => L10N.Format(DialogStrings.BuyResourceForSpiceFormatR8, [what]);

    static string Tag(CostValueType price) => price.GetCostTag(Rules, grayscale: false, doNotCheckResource: false);

    static string Plain(int number) => StringUtils.TextForm(number);

    /// <summary>What a screen wants done, and whom to tell.</summary>
    readonly record struct Errand(ActionBase? Action, Action<object?>? Done, object? Param, Action? Failed);

    /// <param name="Purchase">What a yes runs; null leads to the shop.</param>
    /// <param name="Glints">What the player has been told that it costs.</param>
    sealed record Question(string Title, string Message, string Button, ActionBase? Purchase, ResourceType About, int Glints);
}
