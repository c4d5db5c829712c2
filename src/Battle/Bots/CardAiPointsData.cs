using System.Text;

namespace Vorrak;

/// <summary>A group of actors and how far it is from what a card wants.</summary>
public readonly record struct ActorClusterWithError(ActorCluster Cluster, double Error);

/// <summary>A card that a bot may play, where it would place it, and how little that suits.</summary>
public sealed class CardAiPointsData
{
    public required CardData Card { get; init; }
    public required CardAiData CardAiData { get; init; }
    public required ActorClusterWithError OurClusterWithError { get; init; }
    public required ActorClusterWithError EnemyClusterWithError { get; init; }
    public required Int2 Point { get; init; }

    /// <summary>The lower, the better.</summary>
    public required float Error { get; init; }

    /// <summary>What was found against what is wanted, for the testers' overlay and in its colour marks.</summary>
    public override string ToString()
    {
        var text = new StringBuilder("#REnemy##: \n");
        Describe(text, CardAiData.Enemy, EnemyClusterWithError.Cluster);
        text.Append("#BOur##: \n");
        Describe(text, CardAiData.Our, OurClusterWithError.Cluster);
        return text.ToString();
    }

    static void Describe(StringBuilder text, CardAiDataCommon wanted, ActorCluster cluster)
    {
        void Line(string name, float found, CardAiParam param)
        {
            if (param.Weight > 0)
                text.Append($"{name}:{found}=>{param.Value};\n");
        }
        Line("Actors", cluster.Size, wanted.Actors);
        Line("Hp", cluster.SumHp, wanted.Hp);
        Line("Dmg", cluster.SumDmg, wanted.Dmg);
        Line("BulletDmg", cluster.SumBulletDmg, wanted.BulletDmg);
        Line("Density", cluster.Density, wanted.Density);
    }
}
