using System.Numerics;
using Vantorel.Engine;
using HeroModes = Vorrak.UIFormDeployVorrak.HeroModes;

namespace Vantorel;

/// <summary>
/// Teaches to wake the Captain, to send him somewhere and to let him use his Trick. The battle stands still while the player looks for each button, and
/// runs while the Captain does what he was told.
/// </summary>
sealed class CaptainLessons
{
    const int ButtonsOrder = 1000;

    /// <summary>So far before his own Watchlight he is shown to go, in battle units.</summary>
    const int WayFromWatchlight = 2000;

    static readonly Vector2 overButton = new(0, 70), besideButton = new(-36, 0);

    readonly TutorialTool tool;
    readonly Subscriptions watched = new();
    Job? waiting;

    public CaptainLessons(TutorialTool tool)
    {
        this.tool = tool;
        tool.Ending.Subscribe(Stop);
    }

    VorrakMapView Battle => tool.Battle;
    int Side => (int)Battle.GetOurSide();

    // Waking him

    public void AskToWake()
    {
        tool.RestoreFormDeployToInitialState(deselectCurrentCardWidget: true);
        tool.SetupFormDeployDragSelect(allowDrag: false, allowSelect: false);
        Begin(LetCardsArrive());
    }

    public void AskToWakeCompleted()
    {
        Stop();
        tool.WithHand(hand => tool.Unsubscribe(hand.ActivateHeroEvent));
    }

    // A card that was played in the last second has its Oil kept back. It arrives before he can be paid.
    IEnumerator<Wait?> LetCardsArrive()
    {
        var oil = Battle.GetCardManagerBySide(Battle.GetOurSide()).EnergyMgr;
        tool.StopTime(false);
        while (oil.EffectiveEnergy < oil.Energy)
            yield return null;
        oil.AddEnergy(oil.MaxEnergy);
        // The hand shows the new Oil before the battle stands still.
        yield return null;
        if (Hand is not { HeroControlMode: HeroModes.HeroNotActivated } hand || Battle.AIInst.MainActor(Side)?.IsHero() != true)
        {
            GiveUp("wake the Captain");
            yield break;
        }
        tool.StopTime(true);
        tool.Subscribe(hand.ActivateHeroEvent, () =>
        {
            // A refused click leaves everything as it was.
            if (Battle.PlayerGhostsManager?.GhostExists(HeroicCardsHelper.ActivateHeroCode, 0) == true)
                tool.FinishCurrentDialog();
        });
        hand.ShowHideHeroActivateWidget(true);
        Highlight(hand, hand.HeroActivateWidget);
    }

    // Sending him somewhere

    public void AskToMove()
    {
        tool.RestoreFormDeployToInitialState(deselectCurrentCardWidget: true);
        tool.SetupFormDeployDragSelect(allowDrag: false, allowSelect: false);
        tool.WithHand(hand => hand.HeroControlAbilityWidget.Interactable = false);
        Begin(LetHimStandUp());
    }

    public void AskToMoveCompleted()
    {
        Stop();
        tool.WithHand(hand => hand.CardHeroMove.GrayscaleChangingLocked = false);
        tool.WithForm(StopHand);
        tool.LockUnlockMarkerForGhostNavigation(true);
    }

    IEnumerator<Wait?> LetHimStandUp()
    {
        tool.StopTime(false);
        while (Hand is { HeroControlMode: not HeroModes.HeroActivated })
            yield return null;
        yield return Wait.Real(TutorialTool.WaitAfterHeroActivationHandPointInterval);
        // The player is asked whether he wants to skip all this.
        while (tool.ChildTool != null)
            yield return null;
        if (Hand is not { } hand || tool.Screen is not { } screen || Battle.AIInst.HasAttractor(Side))
        {
            GiveUp("plant the Pennant");
            yield break;
        }
        watched.Add(screen.OnCardDeployedTutorialHelpEvent, OnCardPlayed);
        tool.StopTime(true);
        // He can be sent although the battle stands still, so his card stays bright.
        hand.CardHeroMove.Restore(true);
        if (!hand.Cards.Contains(hand.CardHeroMove))
            hand.Cards.Add(hand.CardHeroMove);
        hand.Select(hand.CardHeroMove, expandTriggerCollider: true);
        hand.CardHeroMove.GrayscaleChangingLocked = true;
        tool.LockUnlockMarkerForGhostNavigation(false);
        // Not lifted over the dark as the buttons are: a chosen card takes clicks anywhere, and would cover the way out.
        tool.WithForm(form =>
        {
            ShowPennant(form, hand);
            form.HandPointerMarkerWidget.SetTargets([hand.CardHeroMove]);
            form.HandPointerMarkerWidget.Play(hand.CardHeroMove, PlaceToGo(), loop: true, inputParamsRemainsOnLoop: true);
        });
    }

    // In a usual window the Trick stands over the Pennant, where the arrow would mean that.
    static void ShowPennant(UIFormTutorial form, UIFormDeployVorrak hand)
    {
        var (pennant, trick) = (hand.CardHeroMove.Object, hand.HeroControlAbilityWidget.Object);
        if (MathF.Abs(pennant.Position.X - trick.Position.X) < 1)
            form.MarkersController.ShowMarker(pennant, CursorMarkerDirection.East, besideButton);
        else
            form.MarkersController.ShowMarker(pennant, CursorMarkerDirection.South, overButton);
    }

    Vector3? PlaceToGo() => GroundToGo() is { } ground ? ArenaPoints.ToInterface(ground) : null;

    /// <summary>Before his left Watchlight, if it still stands; otherwise the hand finds a place by itself.</summary>
    public Vector3? GroundToGo()
    {
        var side = Battle.GetOurSide();
        if (Battle.AIInst.SecondaryTowers.Find(tower => tower.Side == side && tower.Left) is not { } light)
            return null;
        var place = light.Position - new Int2(WayFromWatchlight, 0) * (side == ActorSide.r ? -1 : 1);
        return MovingState.GetConvertedVectorFromInt2(place);
    }

    void OnCardPlayed(int code)
    {
        watched.Dispose();
        watched.Add(Battle.TicksChanged, LookForPennant);
        tool.StopTime(false);
        tool.WithForm(StopHand);
        tool.WithHand(hand => hand.CardHeroMove.GrayscaleChangingLocked = false);
    }

    void LookForPennant()
    {
        if (!Battle.AIInst.HasAttractor(Side))
            return;
        watched.Dispose();
        tool.FinishCurrentDialog();
    }

    static void StopHand(UIFormTutorial form)
    {
        form.HandPointerMarkerWidget.Stop(clearCompletedHandler: true, clearLastCardCode: false);
        form.HandPointerMarkerWidget.ClearTargets();
    }

    // His Trick

    public void AskForTrick()
    {
        tool.RestoreFormDeployToInitialState(deselectCurrentCardWidget: true);
        if (Hand is not { } hand || tool.Screen is not { } screen || Battle.AIInst.AbilityActor(Side) is not { } lamp)
        {
            GiveUp("use the Trick");
            return;
        }
        lamp.ActorData.HeroAbilityReadyIn = 0;
        screen.SetupHeroControlAbilityParams();
        tool.SetupFormDeployDragSelect(allowDrag: false, allowSelect: false);
        var trick = hand.HeroControlAbilityWidget;
        trick.SetCooldown(default, true);
        trick.ControlCooldownVisual();
        trick.Interactable = true;
        tool.Subscribe(hand.OnHeroControlAbilityWidgetClickedEvent, () =>
        {
            tool.StopTime(false);
            tool.FinishCurrentDialog();
        });
        Highlight(hand, trick);
    }

    public void AskForTrickCompleted() => tool.WithHand(hand => tool.Unsubscribe(hand.OnHeroControlAbilityWidgetClickedEvent));

    UIFormDeployVorrak? Hand => tool.Screen?.GetForm<UIFormDeployVorrak>();

    void Begin(IEnumerator<Wait?> steps)
    {
        Stop();
        waiting = Job.make(steps);
    }

    void Stop()
    {
        JobHelper.kill_job(waiting);
        watched.Dispose();
    }

    // Without what it needs a line would never end.
    void GiveUp(string what)
    {
        wzLog.Warn(tool, $"Nobody can be shown how to {what}");
        tool.FinishCurrentDialog();
    }

    /// <summary>Lifts a button over the dark, and points at it.</summary>
    void Highlight(UIFormDeployVorrak hand, HeroWidget button)
    {
        var group = hand.TutorialHighlightGroup.Object;
        group.Active = true;
        TutorialTool.ChangeCanvasSortingOrder(group, ButtonsOrder);
        button.Object.SetParent(group, keepWorld: true);
        tool.WithForm(form =>
        {
            form.MarkersController.HideActiveArrows(instantly: false);
            form.MarkersController.ShowMarker(button.Object, CursorMarkerDirection.South, overButton);
        });
    }
}
