using System.Numerics;
using Vantorel.Engine;
using OfferType = Vorrak.ArenaSpecialOfferData.OfferType;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>How something that is bought reaches the player. It is written down before, since what is sold leaves its shelf at once.</summary>
/// <param name="Flights">Currencies, with the pixels from which they fly.</param>
sealed record ShopDelivery(params (RewardType Type, Vector2 From)[] Flights)
{
    /// <summary>So many icons fly, whatever the amount.</summary>
    public const int Icons = 10;

    public ShopDelivery(RewardType type, UIScrollItem row) : this((type, row.rectTransform.MiddleOnScreen())) { }

    /// <summary>The crate in it; 0 for none.</summary>
    public int Crate { get; init; }

    public Vector2 CrateFrom { get; init; }

    /// <summary>Whether the currencies fly while the crate opens, even when there are more in it.</summary>
    public bool FliesBesideCrate { get; init; }

    public static ShopDelivery Of(UISpecialOffersWidget row)
    {
        var things = row.Data!.offer_items;
        List<(RewardType, Vector2)> flights = [];
        if (things.ContainsKey(OfferType.vorrak_spice))
            flights.Add((RewardType.redmin, MiddleOf(row.redminLayout)));
        if (things.ContainsKey(OfferType.vorrak_minerals))
            flights.Add((RewardType.minerals, MiddleOf(row.mineralsLayout)));
        return new([.. flights]) { Crate = things.GetValueOrDefault(OfferType.vorrak_packs), CrateFrom = MiddleOf(row.renderer.Object) };
    }

    public static ShopDelivery Of(UIEpicCardOfferWidget row) =>
        new((RewardType.redmin, MiddleOf(row.RedminCounter.Object)))
        {
            Crate = row.Data!.ChestCode,
            CrateFrom = MiddleOf(row.Renderer.Object),
            FliesBesideCrate = true,
        };

    static Vector2 MiddleOf(SceneObject widget) => widget.Get<UIRect>()!.MiddleOnScreen();
}
