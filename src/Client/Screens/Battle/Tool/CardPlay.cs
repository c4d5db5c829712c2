using System.Numerics;

namespace Vorrak;

/// <summary>Makes commands of cards and of points on the arena, if the side can pay, and shows on the arena what is to come.</summary>
sealed class CardPlay(MainVorrakTool tool)
{
    const float BubbleHeight = 2;

    // How far down words clear a gamepad's marker, in heights of that.
    const float BelowMarker = 1.5f;

    // By the code of each card that is held over the arena: only another cell needs a new look.
    readonly Dictionary<int, (SeenCard Seen, Int2 Cell)> held = [];

    VorrakMapView Battle => tool.Battle;

    public bool UseCard(Int2 place, int code, int level, ActorSide side, int? forceTick, bool dontCreateGhost)
    {
        var cell = CellOf(place);
        if (SharedBattleTables.Cards.GetCardItem(code, level) is not { } card)
        {
            wzLog.Error(tool, $"Bad card. Code: {code}");
            return false;
        }
        var tick = forceTick ?? Battle.MinTickForNewAction();
        var cards = Battle.GetCardManagerBySide(side);
        var seen = SeenAs(card, side);
        var isOurs = side == Battle.GetOurSide();
        if (!IsPaidBefore(cards, seen.Cost, tick))
        {
            // A bot that plays in the player's place tries too early without being told.
            if (isOurs && !DebugTool.AUTOPLAY)
                Refuse(code, cell);
            return false;
        }
        if (isOurs && !dontCreateGhost)
            cell = Announce(seen, card, cards, cell, tick);
        Battle.BattleManager.DeployCard(code, card.CardLevel, cell, tick, side);
        if (Battle.Kind is { IsOffline: true, MirrorsDeploy: true })
            Battle.BattleManager.DeployCard(code, card.CardLevel, new(MapData.X_SIZE - cell.x, MapData.Y_SIZE - cell.y), tick, Battle.GetOpponentSide());
        tool.CheckDialogOnDeploy(code);
        return true;
    }

    /// <summary>Plays one of our cards at a point of the ground.</summary>
    public bool TryAt(Vector3 hit, int code, bool dontCreateGhost) =>
        OurCard(code) is { } card && UseCard(ToPlace(hit), code, card.CardLevel, Battle.GetOurSide(), null, dontCreateGhost);

    public void DeployBySide(int code, Int2 place, int tick, ActorSide side, bool noDeckCheck)
    {
        var level = Battle.BattleProcessorInst.GetCardLevelForSide(code, side);
        if (noDeckCheck)
            Battle.GetCardManagerBySide(side).UseCardNoDeckCheck(code, level, place, Battle.AIInst, tick);
        else
            Battle.BattleManager.DeployCard(code, level, place, tick, side);
    }

    // Previews of cards that are not played yet

    /// <param name="staysInHand">The card is only chosen, not dragged out.</param>
    public void Preview(Vector3 hit, int code, bool staysInHand)
    {
        if (OurCard(code) is not { } card)
            return;
        var (side, cell) = (Battle.GetOurSide(), CellOf(ToPlace(hit)));
        var seen = SeenAs(card, side);
        var isHeld = held.TryGetValue(code, out var before);
        var standing = Battle.PlayerGhostsManager?.Find(KeyOf(seen));
        // The preview of a played card keeps its energy back until the command arrives: nobody may take that one up again.
        if (standing != null && (standing.EnergyReserved || before == (seen, cell)) || card.Mirror && seen.MirrorCode == 0)
            return;
        // What a mirror card copies may change while it is held.
        if (isHeld && before.Seen != seen)
            ReleasePreview(code);
        held[code] = (seen, cell);
        Battle.PlayerGhostsManager?.Preview(seen.Code, seen.Level, cell, Battle.AIInst, Battle.AIInst.CurrentTick, side, false, seen.Cost,
            seen.MirrorCode, staysInHand);
    }

    public void ReleasePreview(int code)
    {
        if (held.Remove(code, out var preview))
            Battle.PlayerGhostsManager?.ReleaseAndRemovePreview(KeyOf(preview.Seen));
    }

    /// <summary>The hand has let go of all its cards.</summary>
    public void ReleaseAllPreviews()
    {
        foreach (var code in held.Keys)
            ReleasePreview(code);
    }

    /// <summary>Keeps the previews of the cards that the player still holds. Whatever he has laid down for another one goes.</summary>
    public void KeepPreviews(List<UIArenaDeployWidget> cards)
    {
        foreach (var (code, preview) in held)
            if (cards.Exists(card => card.Code == code))
                Battle.PlayerGhostsManager?.ProlongItem(KeyOf(preview.Seen));
            else
                ReleasePreview(code);
    }

    /// <summary>Keeps back what our side has still to pay for commands that the server has taken already. Whoever comes back finds some of them.</summary>
    public void AwaitCommands()
    {
        var (side, now, commands) = (Battle.GetOurSide(), Battle.AIInst.CurrentTick, Battle.BattleManager.ActionsManager.ActionsByTick);
        for (var tick = now + 1; tick <= now + Battle.LagCompensation(); tick++)
            if (commands.TryGetValue(tick, out var due))
                foreach (var command in due)
                    if (command.Side == side)
                        Await(command.CardCode, side, tick);
    }

    void Await(int code, ActorSide side, int tick)
    {
        if (code == HeroicCardsHelper.ActivateHeroCode)
            Battle.PlayerGhostsManager?.Await(code, mirrorCode: 0, Battle.AIInst.GetHeroActivationEnergyCost((int)side), tick);
        else if (OurCard(code) is { } card && SeenAs(card, side) is var seen)
            Battle.PlayerGhostsManager?.Await(seen.Code, seen.MirrorCode, seen.Cost, tick);
    }

    // Cards and their prices

    /// <summary>Whether our side can pay by the time at which a command given now is carried out.</summary>
    public bool IsAffordable(int cost)
    {
        var cards = Battle.GetCardManagerBySide(Battle.GetOurSide());
        return cards.EnoughEnergy(cost) >= 0 || LacksOnePoint(cards, cost, out var next) && next - Battle.AIInst.CurrentTick <= Battle.LagCompensation();
    }

    /// <summary>The same for one of our cards.</summary>
    public bool CanPayFor(int code) => OurCard(code) is { } card && IsAffordable(SeenAs(card, Battle.GetOurSide()).Cost);

    public CardConfig? OurCard(int code) => SharedBattleTables.Cards.GetCardItem(code, Battle.GetOurCardLevel(code));

    /// <summary>What the arena shows of a card: for a mirror card the one that it copies, if there is one.</summary>
    public SeenCard SeenAs(CardConfig card, ActorSide side)
    {
        var cards = Battle.GetCardManagerBySide(side);
        if (!card.Mirror || cards.DeckMgr.VisualLast is not { } last
            || SharedBattleTables.Cards.GetMirroredCardItem(last.Code, last.Level, card) is not { } copied)
            return new(card.CardCode, card.CardLevel, cards.CostOf(card), 0);
        return new(copied.CardCode, copied.CardLevel, SharedBattleTables.Cards.GetEnergyCostWithMirrorCheck(last.Code, last.Level, card), card.CardCode);
    }

    // Everything that the player sees at once, while the command travels. Answers where the card really comes.
    Int2 Announce(SeenCard seen, CardConfig card, CardDeployManager cards, Int2 cell, int tick)
    {
        // From here on the preview belongs to the command, and goes when that arrives.
        if (held.Remove(card.CardCode, out var before) && before.Seen != seen)
            Battle.PlayerGhostsManager?.ReleaseAndRemovePreview(KeyOf(before.Seen));
        var (world, side) = (Battle.AIInst, cards.Side);
        Battle.PlayerGhostsManager?.Preview(seen.Code, seen.Level, cell, world, tick, side,
            energyReserved: true, seen.Cost, seen.MirrorCode, JoystickPreview: false);
        var coming = SharedBattleTables.Cards.GetCardItem(seen.Code, seen.Level) ?? card;
        world.GetDeployPositionsFromHit(coming, side, MovingState.GetConvertedVectorFromInt2(cell), out var place);
        if (seen.Code == HeroicCardsHelper.AttractorCode)
        {
            tool.GetForm<UIFormDeployVorrak>()?.CardHeroMove.SetInteractableWithGrayScale(false);
            return place;
        }
        cards.ReserveEnergy(seen.Cost);
        cards.DeckMgr.VisualLast = new CardData(card.CardCode, seen.Level);
        ProgressBblArenaMgr.instance.CreateAndRegistryEnergyBubble(MovingState.GetConvertedVectorFromInt2(place) with { Y = BubbleHeight }, -seen.Cost);
        return place;
    }

    void Refuse(int code, Int2 cell)
    {
        var at = VorrakCamera.get.GetActiveCamera().ToScreen(MovingState.GetConvertedVectorFromInt2(cell)).AsVector2();
        // A gamepad's marker stands right there, and would hide a word.
        if (Navigation.NavigationIsOn())
            at.Y -= Navigation.get.MarkerHeight * BelowMarker;
        tool.ShowMessage<UITextMessage>(message =>
        {
            message.message = GlobalConstants.DialogStrings.NotEnoughEnergy;
            message.message_style = nameof(MessageDetailsType.Critical);
        }, at);
        WzAudioManager.get.PlaySound2D("card_refused");
        ReleasePreview(code);
    }

    bool IsPaidBefore(CardDeployManager cards, int cost, int tick) => cards.EnoughEnergy(cost) >= 0 || LacksOnePoint(cards, cost, out var next) && next < tick;

    /// <param name="next">The tick that brings the next point.</param>
    bool LacksOnePoint(CardDeployManager cards, int cost, out int next)
    {
        var (energy, now) = (cards.EnergyMgr, Battle.AIInst.CurrentTick);
        var ticks = energy.EnergyTicks(now);
        // Counted as the battle counts: where points begin to come faster, the next one may already be late for the new pace.
        next = ticks == 0 ? int.MaxValue : now + (ticks - (now - energy.LastEnergyTick) % ticks) % ticks;
        // On a full store the next point only begins to come when something was taken from it.
        return cards.EnoughEnergy(cost) == -1 && energy.Energy < energy.MaxEnergy;
    }

    int KeyOf(SeenCard seen) => GhostManager.GetHashCodeFromParams(seen.Code, Battle.GetOurSide(), seen.Cost);

    static Int2 CellOf(Int2 place) => MovingState.GetPosRoundedTo500(place.x, place.y);

    static Int2 ToPlace(Vector3 hit) => new((int)(hit.X * 1000), (int)(hit.Z * 1000));
}

/// <summary>How a card shows on the arena, and what playing it costs in all.</summary>
/// <param name="MirrorCode">The own code of a mirror card; 0 for others.</param>
readonly record struct SeenCard(int Code, int Level, int Cost, int MirrorCode);
