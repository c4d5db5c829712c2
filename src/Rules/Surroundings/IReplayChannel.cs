namespace Vantorel;

/// <summary>The list of replays that players watch and share.</summary>
public interface IReplayChannel
{
    void IncreaseSharingReplayCount(string ident) => Absent.Say("replay channel");
    void IncreaseViewCount(string ident) => Absent.Say("replay channel");
}
