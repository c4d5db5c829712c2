namespace Vorrak;

/// <summary>A card of a battle deck; code 0 is no card.</summary>
/// <param name="MirroredCode">For a mirror card in hand: which card it copies, for the screen alone.</param>
public readonly record struct CardData(int Code, int Level, int MirroredCode = 0, int MirroredLevel = 0)
{
    public override string ToString() => $"Code: {Code}, Level: {Level} GhostCode: {MirroredCode}";
}
