namespace Vorrak;

/// <summary>How hot a beam has become on its target.</summary>
public enum PrismaticStates
{
    normal = 0,
    overheat1 = 1,
    overheat2 = 2,
}
