namespace Vantorel;

/// <summary>The list of replays that players watch and share.</summary>
sealed class ClientReplayChannel : IReplayChannel
{
    public void IncreaseSharingReplayCount(string ident) => Say();
    public void IncreaseViewCount(string ident) => Say();

    static void Say() => NotYet.Say("There is no list of replays");
}
