namespace Vorrak;

/// <summary>A command that one side gave: a card, or an order to its hero, for a place and a tick.</summary>
/// <param name="n">Its number; both sides' commands are counted together.</param>
public readonly record struct ActionData(int CardCode, ActorSide Side, Int2 Position, int Tick, int n);
