namespace Vorrak;

/// <summary>Whose an actor is. Blue starts at low x, red at high x.</summary>
public enum ActorSide
{
    n = 0,
    b = 1,
    r = 2,
    v = 3,
}
