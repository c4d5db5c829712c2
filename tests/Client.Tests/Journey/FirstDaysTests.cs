/*
 * Plays through a new player's first days in one long test, pressing the same buttons as a player
 * would, and compares what he owns before and after a day away. The steps lean on one another: the
 * name opens the squads, the crates bring the copies and parts that are used later, and the squad
 * is needed for asking and for the friendly battle. Press, Watch and Insist wait for the game
 * between the steps, and nearly every step ends on the Bridge, where the next begins.
 */
using Vantorel.Engine;
using Vorrak;

namespace Vantorel.Tests;

/// <summary>A player's first days, from the first start on.</summary>
public sealed class FirstDaysTests : PlayedGameTest
{
    /// <summary>
    /// The card that is asked of the squad; it has to be in the deck that is offered there.
    /// </summary>
    const int Whirls = 150003;

    /// <summary>Whatever Marigold has taught in the first battle, the player does in all others.</summary>
    readonly Pupil pupil = new();

    /// <summary>
    /// Somebody new meets Marigold before he ever sees the Bridge, so either of them counts as the
    /// first screen.
    /// </summary>
    protected override void AwaitFirstScreen() =>
        Watch("Marigold or the Bridge", static () => Pupil.Line > 0 || Scene.First<UIFormCentralMonitors>()?.IsIdleState() == true);

    [Fact]
    public void Somebody_new_learns_the_game_and_finds_everything_the_day_after()
    {
        StartGame();
        SailToTheEnd();
        TakeName("Odile");
        OpenFreeCrate();
        OpenParcel();
        BuyCaptainsCrate();
        RaiseCard();
        ChangeCaptainsPart();
        SailEvening();
        WatchReplay();
        ClaimQuest();
        JoinSquad("Early Kettles (bots)");
        AskForCard();
        SailFriendly();
        TakeLesson();
        ChangeSettings();

        // Taken after the settings were changed, so the language and the silenced music must
        // outlast the day as well.
        var before = Possessions();
        ComeBackAfter(TimeSpan.FromDays(1));
        GoToBridge();
        Assert.Equal(before, Possessions());
    }

    /// <summary>
    /// Puts everything into one text, so that a failed comparison shows at once which line differs.
    /// Of the decks only the chosen one is told, but the level of every card is.
    /// </summary>
    static string Possessions()
    {
        var (model, cards) = (Rules.Model, Rules.Model.our_world!.Map("vx_techs")!);
        var levels = string.Join(", ", cards.Keys.Select(card => $"{card}: {model.Get("vx_techs", card, "level")}"));
        var deck = string.Join(", ", PresetManager.Instance.GetTechsForPresetNew(PresetManager.Instance.GetSelectedOrActivePreset()).Values);
        return $"""
            {Rules.User.userName} of squad {model.Squad.squadId}, reads {Rules.Config.CurrentLocale}, music {WzAudioManager.get.IsMusicOn()}
            {model.VorrakRedmin} Glints, {model.VorrakCoins} Cogs, {Rules.User.fame} Shine, {model.Get("user", "stats", "wins")} victories
            cards {levels}
            deck {deck}
            """;
    }

    /// <summary>
    /// Serves the first battle, the evening's and the friendly one alike: it starts when a battle
    /// has been asked for and ends on the Bridge.
    /// </summary>
    void SailToTheEnd()
    {
        const double Quick = 1 / 15.0;
        Watch("the battle to end", () =>
        {
            // The pupil plays inside the condition, so each look for the result is also his next
            // move.
            pupil.Act();
            return Scene.First<UIFormVorrakBattleResult>() != null;
        }, Quick);
        Press("Home");
        AwaitLobby();
        GoToBridge();
    }

    /// <summary>Whoever wants to see the squads is asked for it, and sees them then.</summary>
    static void TakeName(string name)
    {
        Press("SquadButton");
        // In the place of the one that is proposed
        Write(name);
        Press("OkButton");
        Press("Yes");
        Watch("the squads", static () => Scene.First<UISquadItemWidget>() != null);
        Assert.Equal(name, Rules.User.userName);
        GoToBridge();
    }

    static void OpenFreeCrate()
    {
        Press("FreePackStatus");
        SeeCrateEmptied();
    }

    /// <summary>It brings copies enough to raise a card, whatever was in the other crate.</summary>
    static void OpenParcel()
    {
        Press<UIFormFrontMonitor>(static winches => winches.FirstHarvester);
        Press("OptionalButton");
        // The first winch holds the first of the harvester packs, hence index 0. Once it is up,
        // the player goes back to the Bridge and presses the winch again, this time to open it.
        Watch("the Parcel to be up", static () =>
            Packs.Instance.GetPackOpenMode(GlobalConstants.WorldSections.HarvesterPacksIds[0]) == PackOpenModeType.OpenUnlocked);
        GoToBridge();
        Press<UIFormFrontMonitor>(static winches => winches.FirstHarvester);
        SeeCrateEmptied();
        GoToBridge();
    }

    static void SeeCrateEmptied()
    {
        // The crate is closed only after it has begun to open, so the press can't come too early.
        Watch("the crate to open", static () => Crate is { Act: CrateAct.Opening });
        Press("PackContentCloseButton");
        // Whoever opens the shop before the crate has gone finds it behind that.
        Watch("the crate to go", static () => Scene.First<UIFormPackInfo>() == null);
    }

    /// <summary>It costs Cogs, which are bought with Glints, which the test store gives for nothing.</summary>
    static void BuyCaptainsCrate()
    {
        const int GlintsTab = 2;
        Press("ShopButton");
        Press<UIFormUniversal>(static shop => shop.GetTabButton(GlintsTab));
        Press<UIArenaShopRedminWidget>(static pack => pack);
        // Before the first Glints the shop asks whether he means it.
        Press<UIFormMessageBox>(static question => question.ButtonYes);
        // The player has 50 Glints and waits for exactly 150, so one purchase brings 100. The
        // press is repeated only while he still has 50 and the shop is not locked; a purchase too
        // many would lead to 250, and the wait would never end.
        Insist("the Glints", static () => Rules.Model.VorrakRedmin == 150 && Scene.First<UIShopContentWidget>() is { locker.Active: false }, static () =>
        {
            if (Rules.Model.VorrakRedmin == 50 && Scene.First<UIShopContentWidget>() is { locker.Active: false })
                Press<UIArenaShopRedminWidget>(static pack => pack);
        }, pause: 2);
        // The choice answers null for other crates, so the press goes to one that holds the
        // Captain's parts.
        Press<UIArenaShopPackWidget>(static crate => ArenaShopData.IsHeroPack(crate.Data!.Code) ? crate : null);
        Press("OptionalButton");
        // A pocket of Cogs costs no more than the few that are missing.
        Press<UIArenaMineralOfferWidget>(static heap => heap.Object.GetBelow<UISelectableItem>());
        SeeCrateEmptied();
        GoToBridge();
    }

    static void RaiseCard()
    {
        Press("HangarButton");
        // Cards without data and cards that can't be raised answer null and are passed over.
        Press<UICardInPresetItemWidget>(static card => card.Data?.CanUpgrade(0) == true ? card.ItemButton : null);
        // Remembered before the press, because the fall of this number is the proof that the raise
        // was paid for.
        var brass = Rules.Model.VorrakMinerals;
        Press("UpgradeButton");
        // Escape has to wait for all three: the price is paid, the card's window is there, and its
        // animation is over.
        Watch("the card to rise", () => Rules.Model.VorrakMinerals < brass && Scene.First<UIFormCardInfo>() != null && !UIFormCardInfo.UpgradeAnimationIsPlaying);
        Strike(Key.Escape);
    }

    static void ChangeCaptainsPart()
    {
        // A slot with a single available part offers nothing to change to, so the mark must belong
        // to one with at least two. A mark without data has no slot and is passed over.
        Press<UIHeroSlotWidget>(static mark => HasOthers(mark.Data?.Slot) ? mark : null);
        Press("ChangeButton");
        // Normal leaves out the parts in any other state.
        Press<UIHeroHangarDisplayWidget>(static part => part.Data is { State: CardItemWidgetState.Normal } ? part : null);
        Press("ApplyButton");
        GoToBridge();

        static bool HasOthers(string? slot) => slot != null && PresetManager.Instance.GetAllAvailableCards([slot]).Count(part => part.Available) > 1;
    }

    void SailEvening()
    {
        Press("BattleButton");
        SailToTheEnd();
    }

    static void WatchReplay()
    {
        Press("BattleLogButton");
        Press("ReplayButton");
        // A tick beyond 100 shows that the replay moves on and has not merely been opened.
        Watch("the replay to run", static () => App.get.VorrakMapView is { ReplayMode: true, BattleStarted: true, AIInst.CurrentTick: > 100 });
        Press<UIFormReplayButtons>(static buttons => buttons.Object.GetBelow<UISelectableItem>());
        AwaitLobby();
        GoToBridge();
    }

    static void ClaimQuest()
    {
        var before = (Rules.Model.VorrakMinerals, Rules.Model.VorrakRedmin);
        Press("AchievementsButton");
        Press("ClaimButton");
        // Either of the two may grow, so a change in the pair is enough, whichever the quest pays.
        Watch("the reward", () => (Rules.Model.VorrakMinerals, Rules.Model.VorrakRedmin) != before);
        GoToBridge();
    }

    static void AskForCard()
    {
        Press("SquadButton");
        Press("DonateRequestButton");
        Press<UIChooseCardInPresetWidget>(static choice => choice.DeckCardsItems.First(static item => item.Data!.Code == Whirls).ItemButton);
        var before = Rules.Cards.GetCardsCountFromOurWorld(Whirls);
        // The card comes from the squad's folk some time after the request, so the count is
        // watched until it rises.
        Watch("a card from the folk", () => Rules.Cards.GetCardsCountFromOurWorld(Whirls) > before);
        GoToBridge();
    }

    void SailFriendly()
    {
        Press("SquadButton");
        Press("MenuButton");
        // From here on it is a battle like the others, and SailToTheEnd plays it.
        Press("Friendly");
        SailToTheEnd();
    }

    void TakeLesson()
    {
        Press("AcademyButton");
        Press("StartButton");
        // The beginning is awaited by itself, so the pupil makes no move before the Lesson's
        // battle runs.
        Watch("the Lesson to begin", static () => App.get.VorrakMapView is { BattleStarted: true });
        Watch("the Lesson to end", () =>
        {
            pupil.Act();
            return Scene.First<UIFormVorrakBattleResult>() != null;
        });
        Press("Home");
        AwaitLobby();
        GoToBridge();
    }

    /// <summary>
    /// The buttons are found by their captions, so the sound is changed first, while these are
    /// still in the old language. The button that reads On is the one that turns the music off.
    /// </summary>
    static void ChangeSettings()
    {
        Press("SettingsButton");
        Press(GlobalConstants.FormSettingsConstants.SoundText);
        Press(GlobalConstants.FormSettingsConstants.On);
        Watch("silence", static () => !WzAudioManager.get.IsMusicOn());
        GoToBridge();
        Press("SettingsButton");
        Press(GlobalConstants.FormSettingsConstants.LanguageText);
        Press("Русский");
        // The new language brings a loading screen with a tip before the Bridge returns, so the
        // two are awaited in that order.
        Watch("a tip in Russian", static () => GlobalConstants.HintsStrings.Hints["ru"].Contains(Scene.First<UIHintsController>()?.HintText.text ?? ""));
        Watch("the Bridge in Russian", static () => Scene.First<UIFormCentralMonitors>() is { BattleButton.Text: "В бой" });
        AwaitLobby();
    }
}
