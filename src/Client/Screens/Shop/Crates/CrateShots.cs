using System.Numerics;
using Vantorel;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>What is in a crate that hangs on a winch.</summary>
sealed class CrateShot : ScreenShot
{
    public override string Name => "screen-crate";

    protected override void Show() => Crates.Tell(code: 106, PackOpenModeType.BeginOpen);
}

/// <summary>The same of one with parts for the Captain, which has his lock.</summary>
sealed class CaptainsCrateShot : ScreenShot
{
    public override string Name => "screen-crate-captain";

    protected override void Show() => Crates.Tell(code: 107, PackOpenModeType.NoOptionalButton);
}

/// <summary>A crate opens, and one card after the other comes out. "--strip 8 --every .4" shows the whole of it.</summary>
sealed class CrateOpeningShot : ScreenShot
{
    public override string Name => "screen-crate-opening";

    protected override void Show() => Crates.Open(code: 6,
        (0, 0, 130), (150009, 4, 0), (150002, 2, 0), (150003, 3, 0), (150006, 1, 0), (150010, 1, 0));
}

/// <summary>A new card. Later its model steps out: "--after 5".</summary>
sealed class NewCardShot : ScreenShot
{
    public override string Name => "screen-new-card";

    protected override void Show()
    {
        ResourcesBarShot.OpenBar("new");
        new CardDiscoveredTool(null, 150039, new(-180, -120, 0), null, UIFormCardsDiscovered.CardType.PackItem, soundId: "gui_card_new").SetupTool();
    }
}

static class Crates
{
    static readonly Vector2 Winch = new(150, 200);

    public static void Tell(int code, PackOpenModeType mode)
    {
        ResourcesBarShot.OpenBar("new");
        new ArenaPackInfoTool(null, mode, code, null, Winch, arenaLevel: 1).SetupTool();
    }

    public static void Open(int code, params (int Card, int Count, int Brass)[] things)
    {
        ResourcesBarShot.OpenBar("new");
        var rules = RulesContext.Client;
        var content = new PackContentData
        {
            DataList = [.. things.Select(thing =>
            {
                var item = thing.Card == 0 ? new CardItem(rules) : PresetManager.Instance.GetCardItem(thing.Card)!;
                item.Count = thing.Count;
                item.ProgressValue += thing.Count;
                if (thing.Brass > 0)
                    item.ResourceReward = new(thing.Brass, ResourceType.minerals);
                return item;
            })],
        };
        new ArenaPackInfoTool(null, content, "free", Winch, code).SetupTool();
    }
}
