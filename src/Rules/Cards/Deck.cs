namespace Vorrak;

/// <summary>A deck: card codes by their positions, in the order of <see cref="DeckStructure.Deck"/>. An empty position holds 0.</summary>
public sealed class Deck : OrderedDictionary<string, int>
{
    public Deck() { }

    public Deck(IEnumerable<KeyValuePair<string, int>> cards) : base(cards) { }

    /// <summary>The parts of the hero; 0 for one that is missing.</summary>
    public (int Torso, int LeftArm, int RightArm) Hero => HeroOf(this);

    public bool HasWholeHero => Hero is { Torso: > 0, LeftArm: > 0, RightArm: > 0 };

    /// <summary>The same for a deck as it travels.</summary>
    public static (int Torso, int LeftArm, int RightArm) HeroOf(IReadOnlyDictionary<string, int> cards) =>
        (cards.GetValueOrDefault(DeckStructure.TorsoPos), cards.GetValueOrDefault(DeckStructure.LeftArmPos), cards.GetValueOrDefault(DeckStructure.RightArmPos));
}
