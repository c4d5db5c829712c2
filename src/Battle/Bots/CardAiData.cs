namespace Vorrak;

/// <summary>A wanted value of a cluster's property, from 0 to 1, and how much it matters.</summary>
public struct CardAiParam(double value, double weight)
{
    public double Value = value;
    public double Weight = weight;

    public override readonly string ToString() => $"Value: {Value}, Weight: {Weight}";
}

/// <summary>What a group of actors should be like.</summary>
public class CardAiDataCommon
{
    public CardAiParam Actors, Hp, Dmg, BulletDmg, Density;

    public override string ToString() => $"Actors: {Actors}, Hp: {Hp}, Dmg: {Dmg}, BulletDmg: {BulletDmg}, Density: {Density}";
}

/// <summary>The enemies that a card is good against.</summary>
public sealed class CardAiDataEnemy : CardAiDataCommon;

/// <summary>The friends that a card should support, and how far from those enemies.</summary>
public sealed class CardAiDataOur : CardAiDataCommon
{
    public CardAiParam Distance;

    public override string ToString() => $"{base.ToString()}, Distance: {Distance}";
}

/// <summary>How a bot judges one card: what it is for, and where between enemies and friends it belongs.</summary>
public sealed class CardAiData
{
    /// <summary>How much the enemies and the friends pull the card from the middle between them to themselves.</summary>
    public double CoofA, CoofB;

    public CardAiDataEnemy Enemy = new();
    public CardAiDataOur Our = new();

    /// <summary>A copy that training may change.</summary>
    public CardAiData Copy() => new()
    {
        CoofA = CoofA,
        CoofB = CoofB,
        Enemy = new() { Actors = Enemy.Actors, Hp = Enemy.Hp, Dmg = Enemy.Dmg, BulletDmg = Enemy.BulletDmg, Density = Enemy.Density },
        Our = new() { Actors = Our.Actors, Hp = Our.Hp, Dmg = Our.Dmg, BulletDmg = Our.BulletDmg, Density = Our.Density, Distance = Our.Distance },
    };

    public override string ToString() => $"CoofA: {CoofA}, CoofB: {CoofB}, Enemy: {Enemy}, Our: {Our}";
}
