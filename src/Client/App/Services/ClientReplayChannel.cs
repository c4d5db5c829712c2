namespace Vantorel;

/// <summary>Lets the channels show at once what the player has watched or passed on.</summary>
sealed class ClientReplayChannel : IReplayChannel
{
    public void IncreaseSharingReplayCount(string ident) => TVHelper.get.IncreaseSharingReplayCount(ident);
    public void IncreaseViewCount(string ident) => TVHelper.get.IncreaseViewCount(ident);
}
