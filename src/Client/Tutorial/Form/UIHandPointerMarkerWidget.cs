using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A hand that takes a copy of a card out of the player's hand and carries it to the arena, to show how that is done.</summary>
public sealed class UIHandPointerMarkerWidget : UIBase
{
    /// <summary>The way, in units of the interface, along which the clips have their own pace.</summary>
    const float SpeedCorrectionEtalonMagnitude = 320;

    // Nobody could follow the hand on a shorter one.
    const float ShortestWay = 40;
    const float Pause = 0.2f;

    readonly List<UIArenaDeployWidget> _targets = [];
    Action? _completedHandler;
    Job? _playAnimationJob;
    Func<(Vector3, Vector3)>? _way;

    // Set by the template

    /// <summary>Shows and moves the hand. Each run takes one of its clips.</summary>
    public ClipPlayer Controller = null!;
    public CanvasGroup AlphaGroup = null!;

    /// <summary>What the hand carries.</summary>
    public UIArenaDeployWidget Card = null!;

    /// <summary>The cards with which it may begin.</summary>
    public List<UIArenaDeployWidget> Targets { get; private set; } = [];

    /// <summary>From where to where it carries the card now, in the world of the interface.</summary>
    public (Vector3 From, Vector3 To)? Way => _way?.Invoke();

    public void SetTargets(IEnumerable<UIArenaDeployWidget> targets) => Targets = [.. targets];

    public void ClearTargets()
    {
        Targets.Clear();
        _targets.Clear();
    }

    /// <summary>Carries a card to a place.</summary>
    /// <param name="selectedCard">Without one any of the <see cref="Targets"/>, each in its turn.</param>
    /// <param name="targetPosition">In the world of the interface. Without one the hand finds a place where the card may land.</param>
    /// <param name="inputParamsRemainsOnLoop">Off to go on with any cards and places.</param>
    /// <param name="loopEndControlCallback">Asked after each run; whoever answers true ends the loop.</param>
    public void Play(UIArenaDeployWidget? selectedCard, Vector3? targetPosition, bool loop, bool inputParamsRemainsOnLoop,
        Action<Action<bool>>? loopEndControlCallback = null)
    {
        Stop(clearCompletedHandler: true, clearLastCardCode: false);
        if (_targets.Count == 0)
            _targets.AddRange(Targets);
        if (_targets.Count == 0)
            return;
        // The last one is left out, as long as there are others: that is where the Captain's own card stands.
        var card = selectedCard ?? _targets[Chance.Range(0, _targets.Count - 1)];
        _targets.Remove(card);
        Take(card);
        var place = targetPosition is { } given ? ArenaPoints.UnderInterface(given) : HandDrop.AnyPlaceFor(card.Code);
        _completedHandler = () =>
        {
            var goesOn = loop;
            loopEndControlCallback?.Invoke(ends => goesOn &= !ends);
            if (goesOn && inputParamsRemainsOnLoop)
                Play(selectedCard, targetPosition == null ? null : PlaceNow(), loop, inputParamsRemainsOnLoop, loopEndControlCallback);
            else if (goesOn)
                Play(null, null, loop: true, inputParamsRemainsOnLoop: false);
        };
        _way = () => (card.Object.Position, PlaceNow());
        _playAnimationJob = Job.make(Carry(card, PlaceNow));

        // A place of the arena stays what it is in a window of any size.
        Vector3 PlaceNow() => place is { } ground && ArenaPoints.ToInterface(ground) is { } seen ? seen : targetPosition ?? card.Object.Position;
    }

    /// <summary>Carries the same card to the same place so many times.</summary>
    public void PlayLoopCount(UIArenaDeployWidget? selectedCard, Vector3? targetPosition, int loopCount)
    {
        if (loopCount == 0 || selectedCard is not { Visible: true })
            return;
        var done = 0;
        Play(selectedCard, targetPosition, loop: true, inputParamsRemainsOnLoop: true, end =>
        {
            done++;
            end(done >= loopCount);
        });
    }

    /// <param name="clearCompletedHandler">The loop is over, too.</param>
    /// <param name="clearLastCardCode">It forgets its card, too.</param>
    public void Stop(bool clearCompletedHandler, bool clearLastCardCode)
    {
        JobHelper.kill_job(_playAnimationJob);
        _way = null;
        Controller.Stop();
        AlphaGroup.Alpha = 0;
        if (clearLastCardCode)
            Card.Code = 0;
        if (clearCompletedHandler)
            _completedHandler = null;
    }

    protected override void OnCreated() => AlphaGroup.Alpha = 0;

    protected override void OnDisabled() => Stop(clearCompletedHandler: true, clearLastCardCode: false);

    void Take(UIArenaDeployWidget card)
    {
        Object.Position = card.Object.Position with { Z = Object.Position.Z };
        (Card.HeroControlMoveCard, Card.CardHeroMoveCode, Card.Code) = (card.HeroControlMoveCard, card.CardHeroMoveCode, card.Code);
        Card.SetupIcon(false, -1, force: true);
        // The Pennant costs nothing.
        Card.Flame?.Object.Active = !card.HeroControlMoveCard;
        if (SharedBattleTables.Cards.GetCardItem(card.Code, 1) is not { } config)
            return;
        Card.SetupEnergyCost(config.EnergyCost);
        Card.SetupRarity(config.Rarity);
    }

    // Both ends are asked for in each frame: the window may get another size under way.
    IEnumerator<Wait?> Carry(UIArenaDeployWidget card, Func<Vector3> place)
    {
        yield return null;
        yield return Wait.Real(Pause);
        var clip = Controller.States[Chance.Range(0, Controller.States.Count - 1)];
        clip.Speed = SpeedCorrectionEtalonMagnitude / MathF.Max(ShortestWay, Vector3.Distance(card.Object.Position, place()));
        Controller.Play(clip.Name);
        while (Controller.IsPlaying)
        {
            Go(MathF.Sin(Math.Clamp(clip.Time / clip.Length, 0, 1) * MathF.PI / 2));
            yield return null;
        }
        Go(1);
        var completed = _completedHandler;
        Stop(clearCompletedHandler: false, clearLastCardCode: false);
        completed?.Invoke();

        // Whoever plays with a gamepad or the keys drags nothing: he is only shown the place.
        void Go(float part) =>
            Object.Position = Vector3.Lerp(card.Object.Position, place(), GamepadFocus.get.Active ? 1 : part) with { Z = Object.Position.Z };
    }
}
