using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The preview of one card: see-through copies of all that it would bring, on a plate.</summary>
public sealed class CardGroupGhostView
{
    /// <summary>Tells a card with its side and its price from all others.</summary>
    public required int Hash { get; init; }
    public required int CardCode { get; init; }

    /// <summary>Of a mirror card its own code, while the preview shows the card that it copies.</summary>
    public int MirrorCode { get; init; }

    /// <summary>What it costs.</summary>
    public int Energy { get; init; }

    /// <summary>A gamepad made it; the card stays in the hand.</summary>
    public bool CardDragOut { get; init; }

    /// <summary>The card was played, and its price is kept back until the command has come round.</summary>
    public bool EnergyReserved { get; internal set; }

    /// <summary>The tick at which it goes if nobody asks for it any more.</summary>
    public int EndsAt { get; internal set; }

    /// <summary>One for each actor; a place is empty when there is nothing to show him. Null before the first look, and when it was released.</summary>
    public SceneObject?[]? GhostViewArray { get; internal set; }
    public SceneObject? GhostPlateObj { get; internal set; }

    /// <summary>The middle of the deploy.</summary>
    public Vector3 LastWorldPos { get; internal set; }
    public bool IsReleased { get; internal set; }

    /// <summary>What each of the copies will reach.</summary>
    internal List<GhostReach> Reaches { get; } = [];
}
