using UserData = Vantorel.SocialAPI.SendSocialStatusResponse.UserData;

namespace Vorrak;

/// <summary>The ways from the Bridge to other screens: each press on the Bridge comes out in one method here, and that method opens the screen.</summary>
public sealed class LobbyDoors(ToolBase bridge)
{
    // While the curtain falls for another screen or a battle, the Bridge behind it leads nowhere else.
    VorrakBuilderMapView? Lobby =>
        bridge.GetToolView<VorrakBuilderMapView>() is { } lobby && lobby.ActiveTool == bridge && !App.get.IsOnWayIntoBattle ? lobby : null;

    // The monitors and levers of the desk

    public void SquadClickHandler()
    {
        if (bridge.OpenLoginCheck(static next => next.Doors.SquadClickHandler()))
            Open(new SquadTool(bridge.View));
    }

    public void ShopClickHandler() => bridge.AddArenaShopChildTool(ShopMode.none);

    public void CardsClickHandler()
    {
        if (CheckDeckSize())
            OpenDeckControlTool();
    }

    public void HangarClickHandler()
    {
        if (CheckDeckSize())
            Lobby?.EnterHangarViewMode();
    }

    public void MapClickHandler() => Lobby?.EnterArenaViewMode(previous_arena: -1);

    /// <summary>Lessons are fought with the deck, so there has to be one.</summary>
    public void TVClickHandler()
    {
        var deck = (PresetPosition)PresetManager.Instance.GetSelectedOrActivePreset();
        if (CardsDeckHelper.SetCurrentDeckPresetInModel(bridge, dryModeOnly: true, deck, showMessage: true))
            // The lever is called Lessons while any wait, whatever was read here last.
            Open(new TVTool(bridge.View, arena: 0, replayIdent: "", beginsWithLessons: AcademyHelper.GetAvailableAndNotClaimedLessonsCount() > 0));
        else
            bridge.ShowMessage(GlobalConstants.MessagesStrings.FillTheDeck);
    }

    public void LeagueClickHandler()
    {
        if (LeagueHelper.IsInLeague())
            Open(new SquadTool(bridge.View, SquadTool.LeagueTabName));
    }

    public void CurrentArenaClickHandler() => Open(new InfoAboutArenaTool(bridge.View, LibModel.Instance.OurCurrentArena));

    public void AchievementsClickHandler() => Open(new AchievementsTool(bridge.View));

    // The player's plate, and the buttons in the corner

    public void PlayerNameClickHandler()
    {
        if (bridge.OpenLoginCheck(static next => next.Doors.PlayerNameClickHandler()))
            OpenPapers(atLetters: false);
    }

    /// <summary>Whoever has no name yet gets letters all the same.</summary>
    public void LettersClickHandler() => OpenPapers(atLetters: true);

    public void TopClickHandler()
    {
        if (bridge.OpenLoginCheck(static next => next.Doors.TopClickHandler()))
            Open(new TopTool(bridge.View));
    }

    public void BattleLogClickHandler() => Open(new BattleLogTool(bridge.View, battleLogDataScrollingIndex: -1));

    public void SettingsClickHandler() => Open(new SettingsTool(bridge.View));

    public void DebugClickHandler() => DebugInfo.OpenDebugTool();

    /// <summary>A login belongs to several accounts. The player is asked once on each machine.</summary>
    public void SocialAPIOnAccountSelect(IReadOnlyList<UserData> accounts)
    {
        if (accounts.Count == 0)
            wzLog.Warn(this, "No user data for account select");
        else if (SocialAPI.get.IsAccountChosen())
            wzLog.Debug(this, "Account already chosen");
        else
            Open(new AccountSelectTool(bridge.View, accounts));
    }

    public void OpenDeckControlTool() => Open(new DeckControlTool(bridge.View, DeckControlTool.OpenMode.CardsDeck));

    /// <summary>Puts a screen in front of the Bridge. Two fingers can press two things at once; the later one holds.</summary>
    public void Open(ToolBase screen) => bridge.OpenInstead(screen);

    void OpenPapers(bool atLetters)
    {
        var player = UserInfo.Instance.userName;
        if (UserProfileTool.CheckUserProfileToolAvailable(player, showErrorMessage: true))
            Open(new UserProfileTool(bridge.View, player, RulesContext.Client.User.uniqueIdentifier) { BeginsWithLetters = atLetters });
    }

    /// <summary>Whoever has too few cards for a deck is shown where to find some.</summary>
    bool CheckDeckSize()
    {
        PresetManager.Instance.GetAllAvailableCardsCount(out var found, out _, slotsFilter: [""]);
        if (found >= DeckStructure.DeckCards.Count)
            return true;
        bridge.DestroyTutorialBuilderTool();
        TutorialBuilderTool.ResetStepsAvailable();
        (TutorialBuilderTool.ONLY_ARROW, TutorialBuilderTool.StepDelay) = (true, 0);
        bridge.CheckTutorialBuilderTool();
        bridge.ShowMessage(GlobalConstants.TutorialStrings.OpenContainer);
        return false;
    }
}
