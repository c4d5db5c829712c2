namespace Vorrak;

/// <summary>Plays the cards of one side: asks deck and energy, then brings the card's actors into the world.</summary>
public sealed class CardDeployManager(BattleContext context, ActorSide side)
{
    public ActorSide Side { get; } = side;
    public EnergyManager EnergyMgr { get; } = new();
    public DeckManager DeckMgr { get; private set; } = new(context, [], 0);

    public void Init(int currentEnergy, int maxEnergy, int energySpeed, int x2EnergyTick, int x3EnergyTick) =>
        EnergyMgr.Init(currentEnergy, maxEnergy, energySpeed, x2EnergyTick, x3EnergyTick);

    public void InitDeck(int deckSeed, IReadOnlyList<CardData> deck) => DeckMgr = new(context, deck, deckSeed);

    /// <summary>For an opponent whose hand is not known here.</summary>
    public void InitOpponentDeck(int deckSize, IReadOnlyList<CardData> deck) => DeckMgr = new OpponentDeckManager(context, deckSize, deck);

    /// <summary>What is left after paying; 0 or more means that the card can be played.</summary>
    public int EnoughEnergy(int energyCost) => EnergyMgr.EffectiveEnergy - energyCost;

    public void ReserveEnergy(int energy) => EnergyMgr.ReserveEnergy(energy);
    public void UpdateEnergy(AI ai) => EnergyMgr.UpdateEnergy(ai, Side);

    /// <summary>Plays a card in a tick. A refused one changes nothing.</summary>
    public bool UseCard(int cardCode, int level, Int2 position, AI ai, int tick) =>
        throw new NotImplementedException("Cards are played as soon as the world creates actors.");

    public void SaveBackup()
    {
        EnergyMgr.Backup();
        DeckMgr.Backup();
    }

    public void Restore()
    {
        EnergyMgr.RestoreBackup();
        DeckMgr.RestoreDeck();
    }

    public void AddTo(ref StateHash hash)
    {
        EnergyMgr.AddTo(ref hash);
        DeckMgr.AddTo(ref hash);
    }
}
