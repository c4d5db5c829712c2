using System.Numerics;
using Vantorel.Engine;
using Alignment = Vorrak.UIDialogsWidget.Alignment;
using Direction = Vorrak.CursorMarkerDirection;
using Setup = Vantorel.TutorialTool.Setup;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>Hints on the Bridge: the shop's offer, crates, the deck, lessons and the next battle. A hint whose thing has gone goes, too.</summary>
sealed class BridgeHints(TutorialBuilderTool tool)
{
    const int Academy = 0, Harvester = 1, FreePack = 2, FillDeck = 3, ToBattle = 6, Shop = 10;

    /// <summary>What Marigold says once in all.</summary>
    const int CaptainsCrate = 15, CrateIsWon = 16, CrateIsUp = 17;

    /// <summary>With more Shine than this a player finds the lessons by himself.</summary>
    const int FameOfBeginners = 50;

    /// <summary>Marigold stands in the window, where she hides nothing that can be pressed.</summary>
    static readonly Vector2 InTheWindow = new(0, -132);

    static Packs Crates => Packs.Instance;

    public TutorialStep? SetupShowShopButtonAfterBattleSpecialOffer() =>
        TutorialBuilderTool.TutorialStepAvailable(Shop, checkSession: true) && IsOpen && SpecialOffersHelper.HasSpecialOffer()
            ? Hint.Step(Narrated(Shop, "Show shop button, special offer", "tutorial_msg_17", HighlightShopButton))
            : null;

    /// <summary>The player has Cogs enough for the one thing that they buy, and has never been told of it.</summary>
    public static bool CogsSuffice => !Hint.IsDone(CaptainsCrate) && ShopShelves.CaptainsCrate()?.Cost.Enough(RulesContext.Client) == true;

    public TutorialStep? SetupShowCaptainsCrate() => IsOpen && CogsSuffice
        ? Hint.Step(Narrated(CaptainsCrate, "Show shop button, captain's crate", "tutorial_cogs_suffice", () =>
        {
            Hint.MarkDone(CaptainsCrate);
            HighlightShopButton();
        }))
        : null;

    public TutorialStep? SetupShowHarvester()
    {
        if (!IsOpen || TutorialBuilderTool.StarPackWasOrCanBeOpen() || !Crates.AtLeastOneHarvesterExists() || !HarvesterAwaitsPlayer)
            return null;
        // Each is worth its words once. From then on the arrow says enough.
        var (told, message) = Crates.AtLeastOneHarvesterUnlocked() ? (CrateIsUp, "tutorial_crate_is_up") : (CrateIsWon, "tutorial_msg_10");
        TutorialBuilderTool.ONLY_ARROW |= Hint.IsDone(told);
        return NarratedOrNot(Harvester, "Show first container", message, () =>
        {
            Hint.MarkDone(told);
            HighlightHarvester();
        });
    }

    public TutorialStep? SetupShowFreePack() =>
        IsOpen && !TutorialBuilderTool.StarPackWasOrCanBeOpen()
        && LibModel.Instance.Ours.Crate(GlobalConstants.WorldSections.FreePackId).At <= RulesContext.Client.ServerTimeSec
            ? NarratedOrNot(FreePack, "Show free container", "tutorial_msg_11", HighlightFreePack)
            : null;

    public TutorialStep? SetupShowFillDeck() =>
        IsOpen && !PresetManager.Instance.HasActiveDeck() ? NarratedOrNot(FillDeck, "Show cards button", "tutorial_msg_13", HighlightCardsButton) : null;

    /// <summary>
    /// Somebody in the deck can be raised: the way there leads through the Hangar, whose own hint then goes on. Whoever has Miles has been there.
    /// </summary>
    public TutorialStep? SetupShowUpgradeCard()
    {
        var presets = PresetManager.Instance;
        return IsOpen && UserInfo.Instance is { level: <= 1, experience: 0 }
            && presets.GetTechsForPresetNew(presets.GetSelectedOrActivePreset()).Values.Any(code => code != 0 && CardHints.CanBePaid(presets.GetCardItem(code)))
            ? Hint.Step(Narrated(CardHints.Upgrade, "Show cards button", "tutorial_msg_12", HighlightCardsButton))
            : null;
    }

    public TutorialStep? SetupToAcademy()
    {
        if (UserInfo.Instance.fame > FameOfBeginners)
            return null;
        if (tool.View?.ActiveTool?.GetLatestChildOrOurself() is TVTool lessons && lessons.GetStartOrClaimWidgetButtonOrCloseBtn(out var button) is { } target)
        {
            var arrow = Hint.ArrowOnly(Academy, "Show academy start or claim button", () => tool.ShowArrow(target, Direction.South, new(0, 20)));
            return Hint.Step(arrow with { CustomDescription2 = button });
        }
        return IsOpen && AcademyHelper.GetAvailableAndNotClaimedLessonsCount() > 0 && AcademyHelper.CompletedLessonsCount() <= 1
            ? Hint.Step(Narrated(Academy, "Show academy button", "tutorial_msg_16", HighlightAcademyButton))
            : null;
    }

    public TutorialStep? SetupToBattle() => IsOpen && PresetManager.Instance.HasActiveDeck() && !TutorialBuilderTool.StarPackWasOrCanBeOpen()
        ? Hint.Step(Narrated(ToBattle, "Show battle button", "tutorial_msg_14", HighlightToBattleButton))
        : null;

    bool IsOpen => !tool.MainBuilderToolNotActive();

    // One that is on its way up needs nobody.
    static bool HarvesterAwaitsPlayer => !Crates.AtLeastOneHarvesterIsOpening() || Crates.AtLeastOneHarvesterUnlocked();

    void HighlightShopButton() => Point<UIFormCentralMonitors>(static desk => desk.ShopButton.Object, new(-2, 35));

    void HighlightHarvester()
    {
        if (HarvesterAwaitsPlayer)
            Point<UIFormFrontMonitor>(GetHarvesterObj, new(0, 35));
        else
            tool.Destroy();
    }

    void HighlightFreePack() => Point<UIFormFreeAndStarsPack>(static crates => crates.FreePackIcon.Object, new(0, 35));

    void HighlightCardsButton() =>
        Point<UIFormCentralMonitors>(static desk => desk.HangarButton.Active ? desk.HangarButton : desk.CardsButton, new(5, 60));

    void HighlightAcademyButton() => Point<UIFormCentralMonitors>(static desk => desk.AcademyButton, new(0, 20));

    void HighlightToBattleButton() => Point<UIFormCentralMonitors>(static desk => desk.BattleButton.Object, new(0, 36));

    /// <summary>The crate that can be opened, or else the first that can be hauled up.</summary>
    static SceneObject? GetHarvesterObj(UIFormFrontMonitor winches)
    {
        var slots = GlobalConstants.WorldSections.HarvesterPacksIds;
        var index = Array.FindIndex([.. slots], static slot => LibModel.Instance.Ours.Crate(slot).IsUnlocked);
        if (index < 0)
            index = Array.FindIndex([.. slots], static slot => LibModel.Instance.Ours.Crate(slot) is { Code: not 0, At: 0 });
        return index < 0 ? null : winches.Harvesters[index].Object;
    }

    void Point<T>(Func<T, SceneObject?> target, Vector2 offset) where T : UIForm
    {
        if (!IsOpen)
            tool.Destroy();
        else if (tool.View!.ActiveTool!.GetForm<T>() is { } form && target(form) is { } found)
            tool.ShowArrow(found, Direction.South, offset);
    }

    internal static Setup Narrated(int id, string description, string message, Action start) =>
        Hint.Narrated(id, description, message, Alignment.Top, InTheWindow, start);

    // Beside a message that says the same, the arrow is enough.
    static TutorialStep NarratedOrNot(int id, string description, string message, Action start)
    {
        var isEnough = TutorialBuilderTool.ONLY_ARROW;
        TutorialBuilderTool.ONLY_ARROW = false;
        return Hint.Step(isEnough ? Hint.ArrowOnly(id, description, start) : Narrated(id, description, message, start));
    }
}
