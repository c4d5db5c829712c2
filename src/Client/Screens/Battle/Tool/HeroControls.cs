using System.Numerics;
using Vantorel.Engine;
using HeroModes = Vorrak.UIFormDeployVorrak.HeroModes;

namespace Vorrak;

/// <summary>Wakes the hero, moves him and lets him use his trick. His buttons are there only where a game mode's script has asked for them.</summary>
sealed class HeroControls(MainVorrakTool tool, CardPlay play)
{
    /// <summary>A request needs some time until the battle itself shows it.</summary>
    const int ClickPause = 80;

    int abilityCode;
    bool hasButtons;

    VorrakMapView Battle => tool.Battle;
    AI World => Battle.AIInst;
    int Side => (int)Battle.GetOurSide();
    Actor? AbilityActor => World.AbilityActor(Side);
    static int SquaredReach => RulesContext.Client.Config.Constants.min_distance_to_begin_hero_control;

    public void Follow(UIFormDeployVorrak hand)
    {
        tool.Subscribe(hand.ActivateHeroEvent, tool.ActivateHeroClickedHandler);
        tool.Subscribe(hand.OnHeroControlAbilityWidgetClickedEvent, tool.OnHeroControlAbilityWidgetClickedEventHandler);
        tool.Subscribe(hand.CantDeployAttractorAndHeroControlMoveButtonClickedEvent, _ => tool.ShowMessage(GlobalConstants.DialogStrings.HeroIsNotActivated));

        var data = Battle.GetBattleOptions().Of(Battle.GetOurSide());
        abilityCode = data.ra;
        hand.HeroActivateWidget.Refresh(new(data.t, World.GetHeroActivationEnergyCost(Side)));
        hand.HeroControlAbilityWidget.Refresh(new(abilityCode, 0, false, ForceSetGrayScale: true));
        hand.CardHeroMove.CardHeroMoveCode = data.t;
        hand.CardHeroMove.SetupIcon(false, -1, force: true);
        if (SharedBattleTables.Cards.GetCardItem(data.t, data.tl) is { } card)
            hand.CardHeroMove.SetupRarity(card.Rarity, force: true);
        ShowButtons(hasButtons);
    }

    /// <summary>It also holds for a hand that is made later, or anew.</summary>
    public void ShowButtons(bool shown)
    {
        hasButtons = shown;
        App.get.NavigationHelpTool?.ShowCaptain(shown);
        if (tool.GetForm<UIFormDeployVorrak>() is not { } hand)
            return;
        if (!shown || hand.HeroControlMode == HeroModes.None)
            hand.HeroControlMode = shown ? HeroModes.HeroNotActivated : HeroModes.None;
        Refresh();
    }

    /// <summary>Every ten ticks.</summary>
    public void Refresh()
    {
        if (tool.GetForm<UIFormDeployVorrak>() is not { HeroControlMode: not HeroModes.None } hand)
            return;
        hand.HeroControlMode = World.IsHeroActivated(Side) ? HeroModes.HeroActivated : HeroModes.HeroNotActivated;
        if (hand.HeroControlMode == HeroModes.HeroActivated)
            RefreshAbility();
        else if (World.HeroCanBeActivatedNow())
            hand.HeroActivateWidget.CurrentState = UIHeroActivateWidget.State.CanBeActivatedNow;
        else
        {
            hand.HeroActivateWidget.CurrentState = UIHeroActivateWidget.State.CanNotBeActivatedNow;
            hand.HeroActivateWidget.SetTime((int)TimeToActivation());
        }
    }

    /// <summary>In seconds; -1 where he never wakes.</summary>
    public float TimeToActivation()
    {
        var tick = World.GameSettings.HeroCanBeActivatedTick;
        return tick < 0 ? -1 : World.IsHeroActivated(Side) ? 0 : Math.Max(0, tick - World.CurrentTick) * World.TICK_LENGTH / 1000f;
    }

    // Moving him

    public bool CanBeMoved =>
        tool.GetForm<UIFormDeployVorrak>() is { HeroControlMode: HeroModes.HeroActivated, CardHeroMove: { Interactable: true, CanSelectAndDrag: true } };

    /// <summary>A click near the hero means the hero: he stays where he is.</summary>
    public Vector3 Correct(Vector3 hit, UIArenaDeployWidget widget, out bool isOnHero)
    {
        var place = widget.HeroControlMoveCard ? PlaceIfNear(hit) : null;
        isOnHero = place != null;
        return place ?? hit;
    }

    /// <summary>He could be moved, but the press is not on him. Where the configuration gives him no reach, any press will do.</summary>
    public bool IsMissedBy(Vector3 hit) => SquaredReach > 0 && World.CanDeployAttractor(Side) && PlaceIfNear(hit) == null;

    /// <summary>A press that has missed him makes his card deaf until that press is over.</summary>
    public static void UnlockMoveCard(UIFormDeployVorrak hand)
    {
        if (hand.HeroControlMode == HeroModes.HeroActivated)
            hand.CardHeroMove.PointerEventsLocked = false;
    }

    // His buttons

    public void Activate()
    {
        var cost = World.GetHeroActivationEnergyCost(Side);
        if (World.IsHeroActivated(Side))
            tool.ShowMessage(GlobalConstants.DialogStrings.HeroIsActivated);
        else if (!World.HeroCanBeActivatedNow())
            tool.ShowMessage(GlobalConstants.DialogStrings.CantActivateYet);
        else if (!play.IsAffordable(cost))
            tool.ShowMessage(GlobalConstants.DialogStrings.NotEnoughEnergy);
        // A second click, while the first is on its way, changes nothing.
        else if (Battle.PlayerGhostsManager?.ActivateHeroPreview(HeroicCardsHelper.ActivateHeroCode, Battle.GetOurSide(),
            Battle.MinTickForNewAction(), cost) == true)
        {
            Battle.GetCardManagerBySide(Battle.GetOurSide()).ReserveEnergy(cost);
            Command(HeroicCardsHelper.ActivateHeroCode);
        }
    }

    public void OnAbilityClicked()
    {
        if (tool.GetForm<UIFormDeployVorrak>()?.HeroControlAbilityWidget is not { IsClickCooldownActive: false } button)
            return;
        if (AbilityActor?.CanSetUseHeroAbilityWhenReady() == true)
            button.SetClickedCooldown(Clock.RealNow + ClickPause * World.TICK_LENGTH / 1000.0);
        UseAbility();
        RefreshAbility();
    }

    public void UseAbility()
    {
        if (World.CanSetUseAbility(Side))
            Command(HeroicCardsHelper.AbilityCode);
        else
            tool.ShowMessage(GlobalConstants.DialogStrings.CantUseAbilityNow);
    }

    public void RefreshAbility()
    {
        if (tool.GetForm<UIFormDeployVorrak>() is not { HeroControlMode: HeroModes.HeroActivated } hand || AbilityActor is not { } actor)
            return;
        // A trick that needs no time to come back is always ready.
        var cooldown = actor.Properties.HeroAbilityCooldown > 0 ? 1 - Math.Clamp(actor.AbilityProgress(), 0, 1) : 0;
        hand.RefreshHideHeroControlAbilityWidget(new(abilityCode, cooldown, actor.ActorData.UseHeroAbilityWhenReady, false));
    }

    Vector3? PlaceIfNear(Vector3 hit) =>
        World.MainActor(Side) is { ActorData.Activated: true } hero && MovingState.GetConvertedVectorFromInt2(hero.Position) is var place
        && Vector3.DistanceSquared(place, hit) <= SquaredReach ? place : null;

    void Command(int code)
    {
        Battle.BattleManager.DeployCard(code, 1, default, Battle.MinTickForNewAction(), Battle.GetOurSide());
        if (Battle.Kind is { IsOffline: true, MirrorsDeploy: true })
            Battle.BattleManager.DeployCard(code, 1, default, Battle.MinTickForNewAction(), Battle.GetOpponentSide());
    }
}
