/*
 * Maps currencies to sprite names and heights, and applies them to images. Show picks the map by
 * the enum's type, lets FormUtility set the sprite, then sizes the image from the map's height and
 * the sprite's proportions. The maps are built once, when the class is first initialised, and are
 * shared by its users; PlatePadding is independent of them.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The icon of each currency, by its name and the height at which it is shown, and what counters do with it.</summary>
public static class CurrencyIcons
{
    public static readonly IReadOnlyDictionary<ResourceType, UIIconValueCostCounter.IconSetup> UIResourcesIconsDefault =
        new Dictionary<ResourceType, UIIconValueCostCounter.IconSetup>
        {
            [ResourceType.redmin] = new("ui_icon_ruby_small", 26),
            [ResourceType.minerals] = new("ui_icon_minerals_small", 34),
        };

    public static readonly IReadOnlyDictionary<ResourceType, UIIconValueCostCounter.IconSetup> UIResourcesIconsBig =
        new Dictionary<ResourceType, UIIconValueCostCounter.IconSetup>
        {
            [ResourceType.redmin] = new("ui_icon_ruby_big", 37),
            [ResourceType.minerals] = new("ui_icon_minerals_big", 46),
            [ResourceType.coins] = new("coins", 46),
        };

    public static readonly IReadOnlyDictionary<CrystalType, UIIconValueCostCounter.IconSetup> UICrystallsIconsDefault = Crystals();

    /// <summary>Shows the icon of a currency, or hides the image when there is none for it.</summary>
    internal static void Show(Image? icon, Enum? currency, IReadOnlyDictionary<ResourceType, UIIconValueCostCounter.IconSetup> resources,
        IReadOnlyDictionary<CrystalType, UIIconValueCostCounter.IconSetup> crystals, float scale = 1)
    {
        if (icon == null)
            return;
        // Height doubles as the answer to whether an icon was found: another enum, null or a
        // failed setup gives 0, which hides the image below.
        var height = currency switch
        {
            ResourceType type when FormUtility.SetupImageToResourceIcon(type, icon, resources) => resources[type].IconHeight,
            CrystalType type when FormUtility.SetupImageToCrystalIcon(type, icon, crystals) => crystals[type].IconHeight,
            _ => 0,
        };
        icon.Object.Active = height > 0;
        if (height == 0 || icon.Sprite is not { Size: var size })
            return;
        // Width follows the sprite's proportions: a 64 by 32 sprite at height 34 and scale 1
        // becomes 68 wide.
        icon.Rect.SetSize(0, height * scale * size.X / size.Y);
        icon.Rect.SetSize(1, height * scale);
    }

    /// <summary>Room at both ends of a plate that can be seen.</summary>
    internal static Padding PlatePadding(Row group, Image plate, int overSize)
    {
        // Half goes to each end in whole units, so 16 gives 8 and 15 gives 7. A fully transparent
        // plate gets none.
        var side = plate.Color.W > 0 ? overSize / 2 : 0;
        return group.Padding with { Left = side, Right = side };
    }

    static Dictionary<CrystalType, UIIconValueCostCounter.IconSetup> Crystals()
    {
        (string Kind, string Color)[] kinds = [("entity", "green"), ("shadow", "magent"), ("spirit", "blue"), ("impulse", "orange")];
        (string Ending, string Size, float Height)[] sizes = [("fr", "small", 18.8f), ("sh", "medium", 28), ("cr", "big", 35)];
        var icons = new Dictionary<CrystalType, UIIconValueCostCounter.IconSetup> { [CrystalType.statue_booster] = new("ui_icon_boost_obelisk_small", 36) };
        // Four kinds in three sizes give twelve entries: "entity" with "fr" becomes entity_fr,
        // drawn by ui_crystal_green_small at 18.8. Each joined name must exist in CrystalType, or
        // Enum.Parse throws and the class can't be initialised.
        foreach (var (kind, color) in kinds)
            foreach (var (ending, size, height) in sizes)
                icons[Enum.Parse<CrystalType>($"{kind}_{ending}")] = new($"ui_crystal_{color}_{size}", height);
        return icons;
    }
}
