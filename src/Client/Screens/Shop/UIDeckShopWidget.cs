using Vantorel.Engine;

namespace Vantorel;

/// <summary>The page of the shop: Marigold behind her counter, and below her one shelf after the other.</summary>
public sealed class UIDeckShopWidget : UIScrollItem<ShopData>
{
    /// <summary>While there are offers, Marigold points at them.</summary>
    const int PointingAnimation = 6;

    // From top to bottom
    public UIShopShelf newCardOffersLayout = null!, epicCardOffersLayout = null!, specialOffersLayout = null!;
    public UIShopShelf availableTechLayout = null!, availablePacksLayout = null!, packsWithHeroesPartsLayout = null!;
    public UIShopShelf redminsLayout = null!, mineralsLayout = null!, coinsLayout = null!;

    /// <summary>When there are new cards.</summary>
    public WzText AvailableTechTimer = null!;

    public UIRenderer3D BannerRenderer = null!;

    readonly Filling shelves = new();
    Routine? pulse;
    Job? filling;

    /// <summary>All shelves are filled, and have their places.</summary>
    public static readonly UIAction<UIDeckShopWidget> OnItemsRefreshedEvent = new();

    /// <summary>What arrives one after the other when the shop opens. Offers are there from the beginning.</summary>
    public IEnumerable<UIScrollItem> Arriving =>
        ((UIShopShelf[])[availableTechLayout, availablePacksLayout, packsWithHeroesPartsLayout, redminsLayout, mineralsLayout, coinsLayout])
            .SelectMany(static shelf => shelf.Rows);

    public void AvatarClicked() => Marigold.Amuse(BannerRenderer);

    /// <summary>Lets all that stands on the shelf draw the eye, again and again.</summary>
    public void PulseResources(UIShopShelf shelf)
    {
        StopPulseResources();
        pulse = Routines.Start(PulseSteps([.. shelf.Rows]), this);
    }

    public void StopPulseResources() => pulse?.Stop();

    protected override void OnCreated()
    {
        base.OnCreated();
        AvailableTechTimer.TimeBecameInThePast.Subscribe(static timer => timer.Object.Active = false);
        if (ArenaObjectsPool.get.request_object(GlobalConstants.DefaultRenderer3DAvatarId) is not { } marigold)
            return;
        BannerRenderer.Object.Active = true;
        BannerRenderer.SetObjectToRender(marigold);
        var hasOffers = SpecialOffersHelper.AvailableSpecialOffers() is { Count: > 0 };
        Render3DRandomAnimationsController.PlayAvatarAnimations(marigold, hasOffers ? PointingAnimation : 0, randomNoAttention: !hasOffers, -1);
    }

    protected override void OnDisabled() => StopPulseResources();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        JobHelper.kill_job(filling);
    }

    protected override void Show(ShopData data)
    {
        StopPulseResources();
        var renewal = LibModel.Instance.Ours.CratesOnSaleTill;
        AvailableTechTimer.Object.Active = renewal > RulesContext.Client.ServerTimeSec;
        AvailableTechTimer.SetEmptyTimeFormatStrings();
        AvailableTechTimer.text = L10N.Format(GlobalConstants.FormUniversalConstants.UpdateInTimeFormat, [renewal]);

        JobHelper.kill_job(filling);
        filling = Job.make(Fill(data));
    }

    IEnumerator<Wait?> Fill(ShopData data)
    {
        yield return Wait.For(shelves.Run(Object, Goods(data), isEmpty: false));
        Layout.RebuildNow(rectTransform);
        InvokeUIAction(OnItemsRefreshedEvent, this);
    }

    // The window itself has taken its time, so the first pause comes before the first shelf.
    IEnumerable<Wait?> Goods(ShopData data) => Enumerable.Repeat<Wait?>(null, 1)
        .Concat(newCardOffersLayout.Fill<UINewCardOfferWidget>(data.newCardsOffers))
        .Concat(epicCardOffersLayout.Fill<UIEpicCardOfferWidget>(data.epicCardOffers))
        .Concat(specialOffersLayout.Fill<UISpecialOffersWidget>(data.specialOffers.Values))
        .Concat(availableTechLayout.Fill<UIArenaShopTechWidget>([.. data.availableTechs.OrderBy(RarityOf)]))
        .Concat(availablePacksLayout.Fill<UIArenaShopPackWidget>(data.availablePacks))
        .Concat(packsWithHeroesPartsLayout.Fill<UIArenaShopPackWidget>(data.packsWithHeroesParts))
        .Concat(redminsLayout.Fill<UIArenaShopRedminWidget>(data.redmins))
        .Concat(mineralsLayout.Fill<UIArenaShopMineralWidget>(data.minerals))
        .Concat(coinsLayout.Fill<UIArenaShopMineralWidget>(data.coins));

    static RarityType RarityOf(ArenaShopData card) => SharedBattleTables.Cards.GetCardItem(card.Code, 1)?.Rarity ?? RarityType.Common;

    static IEnumerator<Wait?> PulseSteps(UIScrollItem[] rows)
    {
        while (true)
        {
            foreach (var row in rows)
            {
                // Nobody pulses before he has arrived.
                yield return Wait.While(() => row.AppearanceController is { AlpaGroup.Alpha: < 1 });
                var isPulsing = true;
                row.Object.GetBelow<UIShopItemPulse>()!.StartPulse(() => isPulsing = false);
                yield return Wait.While(() => isPulsing);
            }
            yield return null;
        }
    }
}
