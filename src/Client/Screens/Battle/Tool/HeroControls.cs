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

    VorrakMapView Battle => tool.Battle;
    AI World => Battle.AIInst;
    int Side => (int)Battle.GetOurSide();
    Actor? AbilityActor => World.AbilityActor(Side);

    public void Follow(UIFormDeployVorrak hand)
    {
        tool.Subscribe(hand.ActivateHeroEvent, _ => Activate());
        tool.Subscribe(hand.OnHeroControlAbilityWidgetClickedEvent, _ => UseAbility(hand));
        tool.Subscribe(hand.CantDeployAttractorAndHeroControlMoveButtonClickedEvent, _ => tool.ShowMessage(GlobalConstants.DialogStrings.HeroIsNotActivated));

        var options = Battle.GetBattleOptions();
        var data = Battle.GetOurSide() == ActorSide.b ? options.blue : options.red;
        abilityCode = data.ra;
        hand.HeroActivateWidget.Refresh(new(data.t, World.GetHeroActivationEnergyCost(Side)));
        hand.HeroControlAbilityWidget.Refresh(new(abilityCode, 0, false, ForceSetGrayScale: true));
        hand.CardHeroMove.CardHeroMoveCode = data.t;
        hand.CardHeroMove.SetupIcon(false, -1, force: true);
        if (SharedBattleTables.Cards.GetCardItem(data.t, data.tl) is { } card)
            hand.CardHeroMove.SetupRarity(card.Rarity, force: true);
    }

    /// <summary>Every ten ticks.</summary>
    public void Refresh()
    {
        if (tool.GetForm<UIFormDeployVorrak>() is not { HeroControlMode: not HeroModes.None } hand)
            return;
        hand.HeroControlMode = World.IsHeroActivated(Side) ? HeroModes.HeroActivated : HeroModes.HeroNotActivated;
        if (hand.HeroControlMode == HeroModes.HeroActivated)
            RefreshAbility(hand);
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

    /// <summary>A click near the hero means the hero: he stays where he is.</summary>
    public Vector3 Correct(Vector3 hit, UIArenaDeployWidget widget, out bool isOnHero)
    {
        isOnHero = false;
        if (!widget.HeroControlMoveCard || World.MainTowers.Find(tower => tower.Side == Battle.GetOurSide() && tower.ActorData.Activated) is not { } hero)
            return hit;
        var place = MovingState.GetConvertedVectorFromInt2(hero.Position);
        isOnHero = Vector3.DistanceSquared(place, hit) <= RulesContext.Client.Config.Constants.min_distance_to_begin_hero_control;
        return isOnHero ? place : hit;
    }

    void Activate()
    {
        var cost = World.GetHeroActivationEnergyCost(Side);
        if (World.IsHeroActivated(Side))
            tool.ShowMessage(GlobalConstants.DialogStrings.HeroIsActivated);
        else if (!World.HeroCanBeActivatedNow())
            tool.ShowMessage(GlobalConstants.DialogStrings.CantActivateYet);
        else if (!play.IsAffordable(cost))
            tool.ShowMessage(GlobalConstants.DialogStrings.NotEnoughEnergy);
        // A second click, while the first is on its way, changes nothing.
        else if (Battle.PlayerGhostsManager?.ActivateHeroPreview(HeroicCardsHelper.ActivateHeroCode, Battle.GetOurSide(), Battle.MinTickForNewAction(), cost) == true)
        {
            Battle.GetCardManagerBySide(Battle.GetOurSide()).ReserveEnergy(cost);
            Command(HeroicCardsHelper.ActivateHeroCode);
        }
    }

    void UseAbility(UIFormDeployVorrak hand)
    {
        var button = hand.HeroControlAbilityWidget;
        if (button.IsClickCooldownActive)
            return;
        if (AbilityActor?.CanSetUseHeroAbilityWhenReady() == true)
            button.SetClickedCooldown(Clock.RealNow + ClickPause * World.TICK_LENGTH / 1000.0);
        if (World.CanSetUseAbility(Side))
            Command(HeroicCardsHelper.AbilityCode);
        else
            tool.ShowMessage(GlobalConstants.DialogStrings.CantUseAbilityNow);
        RefreshAbility(hand);
    }

    void RefreshAbility(UIFormDeployVorrak hand)
    {
        if (AbilityActor is not { } actor)
            return;
        // A trick that needs no time to come back is always ready.
        var cooldown = actor.Properties.HeroAbilityCooldown > 0 ? 1 - Math.Clamp(actor.AbilityProgress(), 0, 1) : 0;
        hand.HeroControlAbilityWidget.Refresh(new(abilityCode, cooldown, actor.ActorData.UseHeroAbilityWhenReady, false));
    }

    void Command(int code)
    {
        Battle.BattleManager.DeployCard(code, 1, default, Battle.MinTickForNewAction(), Battle.GetOurSide());
        if (VorrakMapView.OfflineMode && DebugTool.MirrorDeploy)
            Battle.BattleManager.DeployCard(code, 1, default, Battle.MinTickForNewAction(), Battle.GetOpponentSide());
    }
}
