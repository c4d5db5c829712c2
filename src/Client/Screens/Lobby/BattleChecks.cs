namespace Vorrak;

/// <summary>What keeps a player from a battle, or should be known before it, for all screens from which he can go into one.</summary>
public static class BattleChecks
{
    const int SlowestGoodPing = 1;

    // A clear victory, as a battle without a server reports it.
    const int Stars = 3;
    const int Length = 3600;

    /// <summary>Without a deck there is no battle; the player is told how to get one.</summary>
    public static bool DeckIsFull(this ToolBase tool)
    {
        if (PresetManager.Instance.HasActiveDeck())
            return true;
        TutorialBuilderTool.ResetStepsAvailable();
        (TutorialBuilderTool.ONLY_ARROW, TutorialBuilderTool.StepDelay) = (true, 0);
        tool.CheckTutorialBuilderTool();
        // Who has no crate and waits for the next free one can only look for cards in the hangar.
        var nextFreePack = LibModel.Instance.Ours.Crate(GlobalConstants.WorldSections.FreePackId).At;
        var mustWait = !Packs.Instance.AtLeastOneHarvesterExists() && RulesContext.Client.ServerTimeSec < nextFreePack;
        tool.ShowMessage(mustWait ? GlobalConstants.MessagesStrings.FillTheDeck : GlobalConstants.TutorialStrings.OpenContainer);
        return false;
    }

    /// <param name="kind">Unless it is a usual one.</param>
    public static void ToTrainingBattle(this ToolBase tool, BattleKind? kind = null)
    {
        if (!tool.DeckIsFull())
            return;
        tool.DestroyTutorialBuilderTool();
        App.get.Enter(kind ?? new() { IsOffline = true });
        if (SceneRenderMgr.Initialized)
            SceneRenderMgr.instance.SetArena(LibModel.Instance.OurCurrentArena, true, null);
    }

    /// <summary>Asks the player first when something speaks against a battle now. True: wait for the answer.</summary>
    public static bool ToBattleWithCheck(this ToolBase tool, Action<UIEventArgs> yesHandler)
    {
        if (Warning() is not { } warning)
            return false;
        var title = GlobalConstants.FormUniversalConstants.FightButtonText;
        tool.AddMessageBoxTool(box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, title, warning), yesHandler);
        return true;
    }

    /// <summary>Why the player may want to think again; null when nothing speaks against a battle.</summary>
    static string? Warning() =>
        !EarnsSomething() ? GlobalConstants.DialogStrings.NoRewardsContinue
        : Network.Connection.SfStateMachingInOkState && FpsCounter.GetPingLevel() <= SlowestGoodPing ? GlobalConstants.DialogStrings.BadConnectionContinue
        : PerformanceMonitor.get.GetChargeStatus() == PerformanceMonitor.BatteryStatus.low ? GlobalConstants.DialogStrings.LowBatteryContinue
        : null;

    static bool EarnsSomething()
    {
        var report = new VorrakBattleAction(RulesContext.Client);
        foreach (var (key, value) in BattleReport.Write(1, ActorSide.b, Stars, 0, new BattleOptions(), [], Length, null, null, null))
            report.AddParameter(key, value);
        report.TryOut();
        return report.Rewards.Count > 0 || report.StarsForStarsPack > 0;
    }
}
