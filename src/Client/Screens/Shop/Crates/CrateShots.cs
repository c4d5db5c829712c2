using System.Numerics;

namespace Vorrak;

/// <summary>What is in a crate that hangs on a winch.</summary>
sealed class CrateShot : ScreenShot
{
    public override string Name => "screen-crate";

    protected override void Show() => Crates.Tell(code: 106, PackOpenModeType.BeginOpen);
}

/// <summary>It is on its way up.</summary>
sealed class HauledCrateShot : ScreenShot
{
    public override string Name => "screen-crate-hauled";

    protected override void Show() => Crates.Tell(code: 103, PackOpenModeType.OpenNow);
}

/// <summary>Another one is.</summary>
sealed class WaitingCrateShot : ScreenShot
{
    public override string Name => "screen-crate-waiting";

    protected override void Show() => Crates.Tell(code: 11, PackOpenModeType.TryOpenWhileAnotherOpeningError);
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
    public override double After => 8;

    protected override void Show() => Crates.Open(code: 6,
        (0, 0, 130), (150009, 4, 0), (150002, 2, 0), (150003, 3, 0), (150006, 1, 0), (150010, 1, 0));
}

/// <summary>The Captain's lock greets before it falls.</summary>
sealed class CaptainsCrateOpeningShot : ScreenShot
{
    public override string Name => "screen-crate-captain-opening";
    public override double After => 8;

    protected override void Show() => Crates.Open(code: 107, (155001, 4, 0), (155002, 3, 0), (155004, 3, 0));
}

/// <summary>More than fits: the list goes along with what flies into it.</summary>
sealed class RichCrateShot : ScreenShot
{
    public override string Name => "screen-crate-rich";
    public override double After => 10;

    protected override void Show() => Crates.Open(code: 8, (0, 0, 1400),
        (150009, 14, 0), (150002, 9, 0), (150003, 11, 0), (150020, 0, 90), (150010, 5, 0), (150006, 2, 0), (150004, 7, 0), (150005, 3, 0), (150007, 6, 0),
        (150039, 1, 0));
}

/// <summary>Two cards are news, and one of them is the last that comes out.</summary>
sealed class NewsInCrateShot : ScreenShot
{
    public override string Name => "screen-crate-news";
    public override double After => 8;

    protected override void Show() => Crates.Open(code: 6, [150002, 150006], (0, 0, 130), (150002, 1, 0), (150009, 4, 0), (150006, 1, 0));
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
        const int Hours = 3600;
        ResourcesBarShot.OpenBar("new");
        var rules = RulesContext.Client;
        rules.Model.Set("vx_packs", "1st", "pack_code", code);
        rules.Model.Set("vx_packs", mode == PackOpenModeType.OpenNow ? "1st" : "2nd", "at", rules.ServerTimeSec + 7 * Hours);
        rules.Model.Commit(clear: true, saveChangesToApply: false);
        new ArenaPackInfoTool(null, mode, code, "1st", Winch).SetupTool();
    }

    public static void Open(int code, params (int Card, int Count, int Brass)[] things) => Open(code, [], things);

    /// <param name="news">The cards that are presented on the way.</param>
    public static void Open(int code, int[] news, params (int Card, int Count, int Brass)[] things)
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
                if (news.Contains(thing.Card))
                    item.CardDiscoveredTextValue = GlobalConstants.FormPackInfoConstants.Received;
                return item;
            })],
        };
        new ArenaPackInfoTool(null, content, "free", Winch, code).SetupTool();
    }
}
