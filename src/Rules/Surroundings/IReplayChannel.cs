namespace Vantorel;

/// <summary>The list of replays that players watch and share.</summary>
public interface IReplayChannel
{
    void IncreaseSharingReplayCount(string ident);
    void IncreaseViewCount(string ident);
}
