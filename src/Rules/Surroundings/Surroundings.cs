namespace Vantorel;

/// <summary>What the program around the rules provides. All of it has to be given: what the program can't do yet, it says itself.</summary>
public sealed record Surroundings(
    IApplication Application,
    IScreens Screens,
    ISocialNetworks Social,
    IStatistics Statistics,
    IPushes Pushes,
    IReplayChannel ReplayChannel);
