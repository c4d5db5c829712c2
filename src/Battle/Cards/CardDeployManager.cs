/*
 * Carries out one side's commands against its deck and energy. UseCard and UseCardNoDeckCheck both
 * go through Play, which hands hero commands to their own methods and resolves a card, its cost
 * and its actor from the config. Pay then changes deck and energy if the card is paid for, and
 * BringActors creates the actors. Each step answers with a reason for refusal or null, and checks
 * come before changes. EnergyMgr stays the same object throughout, while the Init methods for
 * decks replace DeckMgr.
 */
using Lua;

namespace Vorrak;

/// <summary>Plays the cards of one side: asks deck and energy, then brings the card's actors into the world.</summary>
[LuaObject]
public sealed partial class CardDeployManager(BattleContext context, ActorSide side)
{
    public ActorSide Side { get; } = side;
    [LuaMember] public EnergyManager EnergyMgr { get; } = new();
    /// <summary>
    /// An empty hand until InitDeck or InitOpponentDeck puts a new manager here. The new one starts
    /// without a last card or a backup, so don't hold on to the old reference.
    /// </summary>
    [LuaMember] public DeckManager DeckMgr { get; private set; } = new(context, [], 0);

    [LuaMember]
    public void Init(int currentEnergy, int maxEnergy, int energySpeed, int x2EnergyTick, int x3EnergyTick) =>
        EnergyMgr.Init(currentEnergy, maxEnergy, energySpeed, x2EnergyTick, x3EnergyTick);

    public void InitDeck(int deckSeed, IReadOnlyList<CardData> deck) => DeckMgr = new(context, deck, deckSeed);

    /// <summary>For an opponent whose hand is not known here.</summary>
    public void InitOpponentDeck(int deckSize, IReadOnlyList<CardData> deck) => DeckMgr = new OpponentDeckManager(context, deckSize, deck);

    /// <summary>The cost of what can't be played now.</summary>
    public const int NotForSale = int.MaxValue;

    /// <summary>What playing a card costs now: a mirror card also costs what it copies.</summary>
    public int GetEnergyCost(CardData data) =>
        context.GetCardItem(data.Code, data.Level) is not { } card ? NotForSale
        : !card.Mirror ? CostOf(card)
        : DeckMgr.Last is { } last && context.GetCardItem(last.Code, last.Level) is { } copied ? CostOf(card) + CostOf(copied)
        : NotForSale;

    /// <summary>What is left after paying; 0 or more means that the card can be played.</summary>
    public int EnoughEnergy(int energyCost) => EnergyMgr.EffectiveEnergy - energyCost;

    /// <summary>
    /// Lowers only EffectiveEnergy. Pay looks at Energy itself: with 6 points and 4 reserved, 2 are
    /// left to plan with, yet the command for 4 still goes through when it arrives.
    /// </summary>
    public void ReserveEnergy(int energy) => EnergyMgr.ReserveEnergy(energy);
    public void UpdateEnergy(AI ai) => EnergyMgr.UpdateEnergy(ai, Side);

    /// <summary>Plays a card in a tick. A refused one changes neither deck nor energy.</summary>
    public bool UseCard(int cardCode, int level, Int2 position, AI ai, int tick)
    {
        var refusal = Play(cardCode, level, position, ai, tick, isPaid: true);
        // Done after a refusal too, so that mirror cards stop showing a deploy that didn't happen.
        DeckMgr.ResetVisualLast();
        if (refusal == null)
            return true;
        refusal = $"UseCard failed! {refusal}";
        wzLog.Error(this, refusal);
        ai.BattleLogger.AddRefusedCardLog(tick, Side, cardCode, level, position, refusal);
        return false;
    }

    /// <summary>Plays a card that nobody holds and nobody pays, for scripts and testers.</summary>
    public void UseCardNoDeckCheck(int cardCode, int level, Int2 position, AI ai, int tick) => Play(cardCode, level, position, ai, tick, isPaid: false);

    /// <summary>A command was carried out or refused, so its preview can go: the card's code and what it cost.</summary>
    public event Action<int, int>? CommandArrived;

    /// <summary>A card's actors are about to appear: its code and the place. A mirror tells of itself first, then of what it copies.</summary>
    public event Action<int, Int2>? Deploying;

    public void SaveBackup()
    {
        EnergyMgr.Backup();
        DeckMgr.Backup();
    }

    /// <summary>
    /// Needs an earlier SaveBackup, as energy takes over whatever was saved. Reserved energy is not
    /// part of the backup and keeps its value.
    /// </summary>
    public void Restore()
    {
        EnergyMgr.RestoreBackup();
        DeckMgr.RestoreDeck();
    }

    /// <summary>
    /// Reserved energy and the card shown on mirrors stay out of the hash, since they serve
    /// planning and display.
    /// </summary>
    public void AddTo(ref StateHash hash)
    {
        EnergyMgr.AddTo(ref hash);
        DeckMgr.AddTo(ref hash);
    }

    /// <summary>What a card costs by itself.</summary>
    public int CostOf(CardConfig card) => context.BotTest == BotTest.EpicBots ? 0 : card.EnergyCost;

    // Answers why a card was refused, or nothing.
    string? Play(int cardCode, int level, Int2 position, AI ai, int tick, bool isPaid)
    {
        // These codes are orders, not cards, so they branch off before the config lookup. Neither
        // the deck nor isPaid matters to them.
        switch (cardCode)
        {
            case HeroicCardsHelper.ActivateHeroCode: return ActivateHero(ai);
            case HeroicCardsHelper.AbilityCode: return UseAbility(ai);
            case HeroicCardsHelper.AttractorCode: return PlaceAttractor(position, ai);
        }
        if (context.GetCardItem(cardCode, level) is not { } played)
            return $"card {cardCode}:{level} not found in config";
        var card = played;
        var cost = CostOf(played);
        if (played.Mirror)
        {
            // Last must be read before Pay, because ReplaceCard makes the mirror itself the last
            // card.
            if (DeckMgr.Last is not { } last)
                return "Can't use mirror if no cards were deployed yet";
            if (context.Cards.GetMirroredCardItem(last.Code, last.Level, played) is not { } copied)
                return $"card {last.Code}:{last.Level} not found in config";
            card = copied;
            // A mirror of cost 1 that copies a card of cost 4 costs 5.
            cost += CostOf(copied);
        }
        // Looked up before paying, so that a missing config costs the player nothing.
        if (context.GetActorConfig(card.ActorCode, card.GetSpawnCharacterLevel()) is not { } actor)
            return $"Failed to get Actor config {card.ActorCode}:{card.GetSpawnCharacterLevel()}";
        if (isPaid && !context.PrewarmMode)
        {
            var refusal = Pay(cardCode, level, cost, ai);
            // Raised before the refusal is returned, so listeners hear of both outcomes. For a
            // mirror it carries the copied card's code with the cost of both.
            CommandArrived?.Invoke(card.CardCode, cost);
            if (refusal != null)
                return refusal;
        }
        if (played.Mirror)
            Deploying?.Invoke(cardCode, position);
        Deploying?.Invoke(card.CardCode, position);
        LogDeploy(ai, tick, actor, card.Name, position);
        BringActors(card, actor, cost, position, ai, tick, fromPreview: isPaid && CommandArrived != null);
        return null;
    }

    /// <summary>
    /// The order matters: ReplaceCard already changes the deck, so the energy must be checked
    /// before it.
    /// </summary>
    string? Pay(int cardCode, int level, int cost, AI ai)
    {
        if (!DeckMgr.ContainsCard(cardCode))
            return $"Card {cardCode} is not in the deck {DeckMgr}";
        if (EnergyMgr.Energy < cost)
            return NotEnoughEnergy(cost);
        // An opponent's deck says yes to every ContainsCard, so for it the real test of what may
        // be played happens here.
        if (!DeckMgr.ReplaceCard(cardCode, level))
            return "Cheater detected!";
        // The result can be ignored, as the check above has shown that the energy suffices.
        EnergyMgr.UseEnergy(cost, ai);
        return null;
    }

    string NotEnoughEnergy(int cost) => $"Not enough energy, we need {cost} but only have {EnergyMgr.Energy}";

    /// <summary>
    /// Each actor is told its share of the cost in thousandths of a point. Cost 5 over 3 places
    /// gives 5000 / 3 = 1666 each, and the remainder is dropped.
    /// </summary>
    void BringActors(CardConfig card, ActorConfig actor, int cost, Int2 position, AI ai, int tick, bool fromPreview)
    {
        Actor Create(int code, int level, Int2 place, Int2? target, int tickOffset, int microEnergy, bool isShown) =>
            ai.CreateActor(code, level, Side, place, ai.Deploy, new()
            {
                TargetPosition = target,
                EnergyManager = EnergyMgr,
                UseTeleportationWithGhost = isShown,
                DeployTickOffset = tickOffset,
                EnergyCost = microEnergy,
                Rarity = card.Rarity,
            });

        var comesFlying = actor.IsBullet || actor.SpawnPathfindSpeed >= 1;
        if (comesFlying && card.CanDeployOnEnemySide)
        {
            // A single actor sets out from the side's main actor towards the chosen position and
            // carries the whole cost. A rolling bullet, or a side without a main actor, starts at
            // the position itself.
            var start = actor.IsRollingBullet() ? position : ai.MainActor((int)Side)?.Position ?? position;
            Create(actor.ActorCode, actor.ActorLevel, start, position, 0, cost * 1000, fromPreview);
            return;
        }
        var places = card.DeployFunc == ""
            ? ai.GetDeployPositions(actor, card.SummonNumber, card.StartAngle, Side, position, !card.CanDeployOnEnemySide, card.CanPlaceOnBuildings, out _)
            : ai.GetDeployDataFromLua(card, position, Side, !card.CanDeployOnEnemySide, card.CanPlaceOnBuildings, out _);
        for (var i = 0; i < places.Count; i++)
        {
            var place = places[i];
            // An offset given with the place wins, even 0. Otherwise flying actors start together
            // and others follow one by one: an interval of 3 gives 0, 3, 6.
            var tickOffset = place.TickOffset >= 0 ? place.TickOffset : comesFlying ? 0 : card.DeployInterval * i;
            var created = Create(place.Code, place.Level, place.Position, comesFlying ? place.Position : null, tickOffset,
                cost * 1000 / places.Count, fromPreview);
            // Flying actors bring no companion, and a SpawnObject below 1 means that there is
            // none.
            if (comesFlying || created.Properties.SpawnObject < 1)
                continue;
            // The companion shares place and tick offset but carries no cost, so the card's energy
            // isn't counted twice. Its level builds on that of the card's actor, not on the level
            // given with the place.
            var companion = Create(created.Properties.SpawnObject, actor.ActorLevel + created.Properties.SpawnObjectLevelIndex, place.Position, null,
                tickOffset, 0, false);
            LogDeploy(ai, tick, companion.Properties, companion.Properties.Name, place.Position);
        }
    }

    void LogDeploy(AI ai, int tick, ActorConfig actor, string name, Int2 position)
    {
        if (context.BattleLogs)
            ai.BattleLogger.AddDeployLog(tick, Side, actor, name, position);
    }

    // The hero takes commands that look like cards.

    string? ActivateHero(AI ai)
    {
        var cost = ai.GetHeroActivationEnergyCost((int)Side);
        // Told before any check, so that the preview goes whether the order succeeds or not.
        CommandArrived?.Invoke(HeroicCardsHelper.ActivateHeroCode, cost);
        // A hit may have woken him while the command was on its way.
        if (ai.IsHeroActivated((int)Side))
            return "The hero is awake already";
        if (!ai.HeroCanBeActivatedNow())
            return "Cant activate yet";
        // Checks and pays in one step. It comes last of the checks, so a refusal above spends
        // nothing.
        if (!EnergyMgr.UseEnergy(cost, ai))
            return NotEnoughEnergy(cost);
        ai.ActivateHero((int)Side);
        return null;
    }

    /// <summary>
    /// Costs no energy and raises no CommandArrived.
    /// </summary>
    string? UseAbility(AI ai)
    {
        if (!ai.CanSetUseAbility((int)Side))
            return "The ability is not ready";
        ai.SetUseAbility((int)Side);
        return null;
    }

    /// <summary>
    /// Free of charge, so the event reports a cost of 0.
    /// </summary>
    string? PlaceAttractor(Int2 position, AI ai)
    {
        CommandArrived?.Invoke(HeroicCardsHelper.AttractorCode, 0);
        if (!ai.CanDeployAttractor((int)Side))
            return "The hero is not activated";
        // The commanded position is only a wish; the world answers with the place that counts, and
        // the script gets that one.
        position = ai.GetAttractorPlace(Side, position);
        // The script decides how many actors appear, and gives the code, level and place of each.
        foreach (var place in ai.Scripts.Ask(HeroicCardsHelper.AttractorDeployFunc, HeroicCardsHelper.AttractorCode, (int)Side, position.ToScript()).Sorted())
            ai.CreateActor(place.Number("code"), place.Number("level"), Side, place.Point("x", "y"), ai.Deploy, new() { EnergyManager = EnergyMgr });
        return null;
    }
}
