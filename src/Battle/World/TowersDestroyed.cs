namespace Vorrak;

/// <summary>Which secondary towers of the other side have fallen, seen from that side.</summary>
[Flags]
public enum TowersDestroyed
{
    none = 0,
    left = 1,
    right = 2,
    both = left | right,
}
