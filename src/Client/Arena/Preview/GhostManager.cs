using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows on the arena what a card would bring: while the player drags it, and after he has played it until the battle brings the real ones.
/// A preview that nobody asks for any more goes by itself. The battle screen makes one of these for the player.
/// </summary>
public sealed class GhostManager
{
    /// <summary>How long a preview outlives the last request.</summary>
    const int MAX_PREVIEW_TICKS = 80;

    /// <summary>A unit up to this radius stands on the smallest plate.</summary>
    const int UNIT_MAX_COLLISION_RADIUS_FOR_GHOST_PLATE_1x1 = 700;

    /// <summary>How high over the preview the missing energy is told, in metres.</summary>
    const float GHOST_BABBLE_OFFSET = 4.5f;

    readonly List<CardGroupGhostView> groups = [];
    readonly GhostTapticState taptic = new();
    Dictionary<Actor, ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM> marks = [], lastMarks = [];
    CardDeployManager? cards;
    ProgressBblArenaMgr.GhostBubble? missingEnergy;
    int lastUsed, tick;

    /// <summary>The one that the player saw last.</summary>
    public CardGroupGhostView? LastUsedCardGroupGhost => Find(lastUsed);

    /// <summary>All previews that stand on the arena or wait for their command.</summary>
    public IReadOnlyList<CardGroupGhostView> Groups => groups;

    /// <summary>Follows the player's cards: when a command has come round, its preview goes.</summary>
    public void SetCardManager(CardDeployManager cardManager)
    {
        cards?.CommandArrived -= LetGo;
        cards = cardManager;
        cards.CommandArrived += LetGo;
    }

    public static int GetHashCodeFromParams(int cardCode, ActorSide side, int energyCost) => HashCode.Combine(cardCode, side, energyCost);

    /// <summary>Shows a card at a place, or takes its preview there.</summary>
    /// <param name="energyReserved">The card was played: it waits for its command.</param>
    /// <param name="energy">What it costs.</param>
    /// <param name="mirrorCode">The own code of a mirror card, whose copied card comes first.</param>
    public void Preview(int cardCode, int level, Int2 pos, AI ai, int tick, ActorSide side, bool energyReserved,
        int energy, int mirrorCode, bool JoystickPreview)
    {
        if (ai.Context.GetCardItem(cardCode, level) is not { } card)
            return;
        this.tick = tick;
        lastUsed = GetHashCodeFromParams(cardCode, side, energy);
        if (Find(lastUsed) is not { } group)
            groups.Add(group = new() { Hash = lastUsed, CardCode = cardCode, MirrorCode = mirrorCode, Energy = energy, CardDragOut = JoystickPreview });
        group.EnergyReserved = energyReserved;
        group.EndsAt = tick + MAX_PREVIEW_TICKS;
        var places = ai.GetDeployPositionsFromHit(card, side, MovingState.GetConvertedVectorFromInt2(pos), out var middle);
        group.LastWorldPos = MovingState.GetConvertedVectorFromInt2(middle);
        PlaceGhosts(group, places, ai, side);
        PlacePlate(group, places, ai, side);
        (taptic.isActive, taptic.isLeft) = (true, middle.y < MapData.Y_SIZE / 2);
        taptic.Feedback();
        UpdateMissingEnergy();
    }

    /// <summary>Waits for the command that wakes the hero, without anything to see. False when it waits already.</summary>
    public bool ActivateHeroPreview(int code, ActorSide side, int tick, int energy)
    {
        var hash = GetHashCodeFromParams(code, side, energy);
        if (Find(hash) != null)
            return false;
        groups.Add(new() { Hash = hash, CardCode = code, Energy = energy, EnergyReserved = true, EndsAt = tick + MAX_PREVIEW_TICKS });
        return true;
    }

    /// <summary>
    /// Keeps back the price of a command that is still to come, though the player doesn't see it wait: it was given before this program came to the
    /// battle, or has taken longer than its preview.
    /// </summary>
    public void Await(int cardCode, int mirrorCode, int energy, int tick)
    {
        // What a mirror card seems to copy has changed since it was played, so its own code tells whether it waits already.
        if (energy == 0 || groups.Exists(group => Played(group.CardCode, group.MirrorCode) == Played(cardCode, mirrorCode)))
            return;
        groups.Add(new()
        {
            Hash = GetHashCodeFromParams(cardCode, cards!.Side, energy),
            CardCode = cardCode,
            MirrorCode = mirrorCode,
            Energy = energy,
            EnergyReserved = true,
            EndsAt = tick + 1,
        });
        cards.ReserveEnergy(energy);

        static int Played(int card, int mirror) => mirror != 0 ? mirror : card;
    }

    public void ReleaseAndRemovePreview(int in_paramHashcode)
    {
        if (Find(in_paramHashcode) is not { } group)
            return;
        Release(group);
        groups.Remove(group);
        taptic.isActive = false;
        UpdateReach();
    }

    public void CleanupAllPreviews()
    {
        foreach (var group in groups)
            Release(group);
        groups.Clear();
        UpdateReach();
        UpdateMissingEnergy();
    }

    /// <summary>The battle went back to a checkpoint and forgot what was kept back for cards on their way.</summary>
    public void KeepReservedEnergy()
    {
        foreach (var group in groups)
            if (group.EnergyReserved)
                cards?.ReserveEnergy(group.Energy);
    }

    /// <summary>Keeps the preview of a card that the player still holds.</summary>
    public void ProlongItem(int itemHash) => Find(itemHash)?.EndsAt = tick + MAX_PREVIEW_TICKS;

    /// <summary>Once each tick.</summary>
    public void OnTickUpdate(int tick)
    {
        this.tick = tick;
        for (var i = groups.Count - 1; i >= 0; i--)
            if (tick >= groups[i].EndsAt)
            {
                Release(groups[i]);
                groups.RemoveAt(i);
            }
        UpdateReach();
        UpdateMissingEnergy();
    }

    /// <summary>The card has left the hand for the arena.</summary>
    public bool GhostExists(int in_cardCode, int mirrorCode)
    {
        foreach (var group in groups)
            if (group.CardCode == in_cardCode && group.MirrorCode == mirrorCode && (!group.CardDragOut || group.EnergyReserved))
                return true;
        return false;
    }

    /// <summary>The preview with that key, if there is one.</summary>
    public CardGroupGhostView? Find(int hash)
    {
        foreach (var group in groups)
            if (group.Hash == hash)
                return group;
        return null;
    }

    void LetGo(int cardCode, int cost) => ReleaseAndRemovePreview(GetHashCodeFromParams(cardCode, cards!.Side, cost));

    void PlaceGhosts(CardGroupGhostView group, List<DeployData> places, AI ai, ActorSide side)
    {
        group.GhostViewArray ??= new SceneObject?[places.Count];
        for (var i = 0; i < Math.Min(places.Count, group.GhostViewArray.Length); i++)
        {
            var place = MovingState.GetConvertedVectorFromInt2(places[i].Position);
            if (ai.Context.GetActorConfig(places[i].Code, places[i].Level) is not { } config)
                continue;
            var ghost = group.GhostViewArray[i] ??= TakeGhost(config, place, side);
            ghost?.Position = place;
            if (i == group.Reaches.Count)
                group.Reaches.Add(new(ai, side, WhatStays(ai, config)));
            group.Reaches[i].Position = places[i].Position;
        }
    }

    static SceneObject? TakeGhost(ActorConfig config, Vector3 place, ActorSide side)
    {
        var code = ArenaObjectsPool.GetCodeAndPrefabTypeByActorConfig(config, useEnemySuffix: false, useLevelSuffix: false) + GlobalConstants.GHOST_SUFIX;
        var ghost = ArenaObjectsPool.get.request_object(code, place, TurnOf(side), activate: true);
        if (config.IsUnit || config.IsBuilding)
            ghost?.LocalScale = new Vector3(VorrakCamera.ActorDpiSizeScale);
        else
            ghost?.GetBelow<GhostAim>()?.Show(config);
        return ghost;
    }

    // Some only bring what does the work.
    static ActorConfig WhatStays(AI ai, ActorConfig config) =>
        config.SpawnObject > 0 && ai.Context.GetActorConfig(config.SpawnObject, config.SpawnObjectLevelIndex + config.ActorLevel) is { } left ? left : config;

    static Quaternion TurnOf(ActorSide side) => Turn.FromEuler(0, side == ActorSide.b ? 90 : -90, 0);

    static void PlacePlate(CardGroupGhostView group, List<DeployData> places, AI ai, ActorSide side)
    {
        if (group.GhostPlateObj == null && places.Count > 0 && ai.Context.GetActorConfig(places[0].Code, places[0].Level) is { } config)
            group.GhostPlateObj = TakePlate(config, group.LastWorldPos, side);
        group.GhostPlateObj?.Position = group.LastWorldPos;
    }

    static SceneObject? TakePlate(ActorConfig config, Vector3 place, ActorSide side)
    {
        var size = config.IsBuilding ? config.Size is 2 or 3 ? config.Size : 1
            : config.IsUnit ? config.CollisionRadius > UNIT_MAX_COLLISION_RADIUS_FOR_GHOST_PLATE_1x1 ? 2 : 1
            : 0;
        if (size == 0)
            return null;
        var plate = ArenaObjectsPool.get.request_object($"GhostPlate_{size}x{size}", place, TurnOf(side), activate: true);
        var (outer, inner) = config.IsBuilding ? (config.AttackRange, config.MinimumRange) : (0, 0);
        plate?.Get<GhostPlateViewController>()?.OnInstantiate(config is { IsUnit: true, FlyingHeight: > 0 }, outer, inner);
        return plate;
    }

    void Release(CardGroupGhostView group)
    {
        group.IsReleased = true;
        foreach (var ghost in group.GhostViewArray ?? [])
            ArenaObjectsPool.get.return_object_to_pool(ghost);
        group.GhostViewArray = null;
        group.Reaches.Clear();
        if (group.GhostPlateObj?.Get<GhostPlateViewController>() is { } plate)
            plate.Hide(false);
        else
            ArenaObjectsPool.get.return_object_to_pool(group.GhostPlateObj);
        group.GhostPlateObj = null;
        if (!group.EnergyReserved || cards == null)
            return;
        cards.EnergyMgr.FreeReservedEnergy(group.Energy);
        if (cards.DeckMgr.VisualLast is { } last && (last.Code == group.CardCode || last.Code == group.MirrorCode))
            cards.DeckMgr.ResetVisualLast();
    }

    // Lights up whom the dragged card could hit, and warns of those who would turn to it.
    void UpdateReach()
    {
        (marks, lastMarks) = (lastMarks, marks);
        marks.Clear();
        foreach (var group in groups)
            foreach (var reach in group.Reaches)
                reach.Look(marks);
        foreach (var actor in lastMarks.Keys)
            if (!marks.ContainsKey(actor))
                Mark(actor, default);
        foreach (var (actor, mark) in marks)
            // Whoever has no view yet is marked as soon as he has one.
            if (lastMarks.GetValueOrDefault(actor) != mark && !Mark(actor, mark))
                marks.Remove(actor);
        taptic.isEnemyAround = marks.Count > 0;
        taptic.Feedback();
    }

    static bool Mark(Actor actor, ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM mark)
    {
        if (MainRenderer.Current?.GetArenaViewControllerBaseByActor(actor) is not { } view)
            return false;
        view.SetDeployHighlightEffect(mark);
        view.SetAgroIconOnProgressBbl(mark == ArenaViewControllerBase.DEPLOY_HIGHLIGHT_BUFF_TYPE_ENUM.AGRO);
        return true;
    }

    void UpdateMissingEnergy()
    {
        if (cards == null || LastUsedCardGroupGhost is not { } group || cards.EnergyMgr.Energy >= group.Energy)
        {
            if (missingEnergy != null)
                ProgressBblArenaMgr.instance.UnregistryGhostBubble(missingEnergy);
            missingEnergy = null;
            return;
        }
        missingEnergy ??= ProgressBblArenaMgr.instance.CreateAndRegistryGhostBubble(default, 0, 0);
        (missingEnergy.WorldPos, missingEnergy.AvalibleEnergy, missingEnergy.NeedEnergy) =
            (group.LastWorldPos + new Vector3(0, GHOST_BABBLE_OFFSET, 0), cards.EnergyMgr.Energy, group.Energy);
    }
}
