using Vantorel.Engine;

namespace Vorrak;

/// <summary>Brings the player from the Bridge into the Hangar and back, or on to a battle. Behind a curtain one scene takes the place of the other.</summary>
sealed class HangarPassage(DeckAndHeroManagementTool screen, ToolBase? previousTool)
{
    bool toBattle;

    /// <summary>The player is on his way out.</summary>
    public bool IsLeaving { get; private set; }

    public void Enter(UIFormFadeInFadeOut curtain)
    {
        screen.View?.ResourcesTool?.StopAnimations();
        curtain.FadeIn(() => Job.make(Reveal(curtain)));
    }

    IEnumerator<Wait?> Reveal(UIFormFadeInFadeOut curtain)
    {
        // Whoever has just come home still flies to the Bridge, and the lobby is not whole before the camera is there.
        while (screen.View is { Initialized: false } && !screen.IsDestroying)
            yield return null;
        if (screen.IsDestroying)
            yield break;
        // The camera that flies there belongs to the Bridge, which stays.
        if (App.get.IsOnWayIntoBattle)
        {
            curtain.FadeOut();
            yield break;
        }
        LeavePrevious();
        ArenaHangarMgr.ShowHangar(screen.Dressing);
        screen.ShowUIForm<UIFormCardsDeck>();
        screen.ShowUIForm<UIFormHeroHangarDisplay>();
        screen.ShowUIForm<UIFormBackButton>();
        screen.ShowUIForm<UIFormInvariantContent>();
        yield return Wait.For(FirstFrames());
        if (curtain.Alive())
            curtain.FadeOut();
    }

    // They take longest, and the curtain would stumble.
    static IEnumerator<Wait?> FirstFrames()
    {
        yield return null;
        yield return null;
    }

    /// <summary>The Hangar takes its place, or the whole lobby goes before that.</summary>
    public void LeavePrevious()
    {
        previousTool?.Destroy();
        previousTool = null;
    }

    /// <summary>Back to the Bridge</summary>
    public void Leave()
    {
        if (IsLeaving)
            return;
        IsLeaving = true;
        if (!toBattle)
        {
            Go();
            return;
        }
        var hold = InterfaceHold.On(screen);
        ArenaAsyncRequestsHelper.get.WaitForOurDeckAndRedCards(() =>
        {
            hold.Dispose();
            Go();
        });
    }

    public void LeaveForBattle()
    {
        toBattle = true;
        Leave();
    }

    void Go()
    {
        screen.DestroyTutorialBuilderTool();
        screen.GetUIForm<UIFormFadeInFadeOut>(curtain => curtain.FadeIn(() => Job.make(Return(curtain))));
    }

    IEnumerator<Wait?> Return(UIFormFadeInFadeOut curtain)
    {
        screen.CloseFormProxy<UIFormBackButton>(immediate: true);
        screen.CloseFormProxy<UIFormCardsDeck>(immediate: true);
        screen.CloseFormProxy<UIFormHeroHangarDisplay>(immediate: true);
        screen.CloseFormProxy<UIFormInvariantContent>(immediate: true);
        ArenaHangarMgr.HideHangar();
        // The Bridge shows the chosen deck, and counts what can be raised in it.
        screen.ActivateDeck();
        MapView.SendActions(true);
        screen.GetToolView<VorrakBuilderMapView>()?.EnterNormalViewMode(skipTutorial: toBattle);
        yield return Wait.For(FirstFrames());
        // Something else may have ended the screen, and its curtain with it.
        if (!curtain.Alive())
            yield break;
        curtain.FadeOut(() =>
        {
            screen.Destroy();
            if (!toBattle)
                return;
            screen.ToTrainingBattle();
            if (App.get.BattleKind != null)
                SavedTools.SaveAlone(screen);
        });
    }
}
