namespace Vorrak;

/// <summary>A command that one side gave: a card, or an order to its hero, for a place and a tick.</summary>
/// <param name="n">Its number; both sides' commands are counted together.</param>
/// <param name="SelectedTickBeforeDeploy">The level that the sender gave. Only the log shows it: the card's level in the deck counts.</param>
public readonly record struct ActionData(int CardCode, ActorSide Side, Int2 Position, int Tick, int n, int SelectedTickBeforeDeploy = 0);
