using Lua;

namespace Vorrak;

/// <summary>One side's deck in battle: four cards in hand, the one that comes next, and the queue behind it.</summary>
[LuaObject]
public partial class DeckManager
{
    public const int DECK_SIZE = 8;
    public const int MIN_DECK_SIZE = 6;
    protected const int MIN_INDEX_INTERVAL = 4;
    const int HandSize = 4;
    const int NextSlot = HandSize;

    protected readonly BattleContext context;
    readonly CardData[] slots = new CardData[HandSize + 1], savedSlots = new CardData[HandSize + 1];
    readonly Queue<CardData> queue = new(), savedQueue = new();
    readonly MersenneTwister random;
    CardData? visualLast, savedLast;
    bool hasBackup;

    /// <param name="availableCardCodes">The deck in its owner's order; empty for an empty hand.</param>
    public DeckManager(BattleContext context, IReadOnlyList<CardData> availableCardCodes, int seed)
    {
        this.context = context;
        random = new((uint)(seed + 1));
        AvailableCards = availableCardCodes;
        if (availableCardCodes.Count > 0)
            Deal();
    }

    public IReadOnlyList<CardData> AvailableCards { get; }
    public CardData Card1 => slots[0];
    public CardData Card2 => slots[1];
    public CardData Card3 => slots[2];
    public CardData Card4 => slots[3];
    public CardData CardNext => slots[NextSlot];

    /// <summary>What this side played last. A mirror card plays it again.</summary>
    public CardData? Last { get; protected set; }

    /// <summary>The last card as the screen shows it on mirror cards; it runs ahead of <see cref="Last"/> while a deploy travels.</summary>
    public CardData? VisualLast
    {
        get => visualLast;
        set
        {
            visualLast = value;
            ShowOnMirrorCards(value ?? default);
        }
    }

    public void ResetVisualLast() => VisualLast = Last;

    [LuaMember] public virtual bool ContainsCard(int cardCode) => HandSlot(cardCode) >= 0;

    /// <summary>Plays a card: the next one takes its place, and it goes to the end of the queue.</summary>
    public virtual bool ReplaceCard(int usedCardCode, int level)
    {
        if (context.PrewarmMode)
            return true;
        var slot = HandSlot(usedCardCode);
        if (slot < 0)
            return Refuse("Card is not ready!");
        var used = slots[slot];
        slots[slot] = CardNext;
        Last = used;
        ShowOnMirrorCards(used);
        queue.Enqueue(used);
        slots[NextSlot] = queue.Dequeue();
        return true;
    }

    /// <summary>A card of the hand by chance; no card in one case of five.</summary>
    public CardData GetRandom() => random.NextUInt(0, HandSize + 1) is var slot && slot < HandSize ? slots[slot] : default;

    /// <summary>Lays a card, for scripts: positions 1 to 4 are the hand, 5 comes next, higher ones stand in the queue.</summary>
    [LuaMember]
    public void SetCard(int code, int level, int pos, bool clearQueue, bool enqueueCard)
    {
        if (pos is >= 1 and <= HandSize + 1)
            slots[pos - 1] = new(code, level);
        if (clearQueue)
            queue.Clear();
        if (pos > HandSize + 1 && enqueueCard)
            queue.Enqueue(new(code, level));
    }

    public virtual void Backup()
    {
        hasBackup = true;
        savedLast = Last;
        slots.CopyTo(savedSlots, 0);
        Copy(queue, savedQueue);
    }

    public virtual void RestoreDeck()
    {
        if (!hasBackup)
            return;
        Last = savedLast;
        savedSlots.CopyTo(slots, 0);
        Copy(savedQueue, queue);
        ResetVisualLast();
    }

    public virtual void AddTo(ref StateHash hash)
    {
        foreach (var card in slots)
            hash.Add(card.Code);
        foreach (var card in queue)
            hash.Add(card.Code);
        hash.Add(Last?.Code ?? 0);
    }

    public override string ToString() => $"Active: {Card1}, {Card2}, {Card3}, {Card4} next: {CardNext}";

    protected static bool Refuse(string reason)
    {
        wzLog.Error(nameof(DeckManager), reason);
        return false;
    }

    void Deal()
    {
        var cards = AvailableCards.ToList();
        for (var i = 0; i < slots.Length; i++)
            slots[i] = Draw(cards);
        while (cards.Count > 0)
            queue.Enqueue(Draw(cards));
    }

    CardData Draw(List<CardData> cards)
    {
        // For its very largest output the generator answers the limit itself: that is the last card.
        var index = Math.Min((int)random.NextUInt(0, (uint)cards.Count), cards.Count - 1);
        var card = cards[index];
        cards.Remove(card); // of two equal cards the first one goes
        return card;
    }

    int HandSlot(int cardCode)
    {
        for (var i = 0; i < HandSize; i++)
            if (slots[i].Code == cardCode)
                return i;
        return -1;
    }

    // The simulation itself asks Last.
    void ShowOnMirrorCards(CardData played)
    {
        if (IsMirror(played))
            return;
        for (var i = 0; i < slots.Length; i++)
            if (IsMirror(slots[i]))
                slots[i] = slots[i] with { MirroredCode = played.Code, MirroredLevel = played.Level };
    }

    bool IsMirror(CardData card) => context.GetCardItem(card.Code, card.Level) is { Mirror: true };

    static void Copy(Queue<CardData> from, Queue<CardData> to)
    {
        to.Clear();
        foreach (var card in from)
            to.Enqueue(card);
    }
}
