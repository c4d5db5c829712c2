using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A battle in the middle of its evening, without interface and effects: how actors stand on an arena.</summary>
public sealed class BattleShot : ShotScene
{
    /// <summary>Where the middle of the field lies in the world of the rules.</summary>
    static readonly Vector3 Middle = new(16, 0, 9);

    // Model, side, place towards the red side and to the left, and turn from straight ahead.
    static readonly (string Model, ModelSide Side, float X, float Z, float Turn)[] Cast =
    [
        ("beacon", ModelSide.Blue, -13, 0, 0), ("watchlight", ModelSide.Blue, -9.5f, 5.5f, 0), ("watchlight", ModelSide.Blue, -9.5f, -5.5f, 0),
        ("beacon", ModelSide.Red, 13, 0, 0), ("watchlight", ModelSide.Red, 9.5f, 5.5f, 0), ("watchlight", ModelSide.Red, 9.5f, -5.5f, 0),
        ("keelguard", ModelSide.Blue, 3.4f, 5.5f, 4), ("flarist", ModelSide.Blue, -0.2f, 6.3f, 4), ("flarist", ModelSide.Blue, -3.2f, 4.5f, -4),
        ("bellmender", ModelSide.Blue, -5.4f, 7.1f, 0), ("captain", ModelSide.Blue, -4.7f, 1.9f, -14), ("kiteray", ModelSide.Blue, -0.6f, 0.9f, 6),
        ("deckhand", ModelSide.Blue, -6.4f, -3.4f, 22), ("deckhand", ModelSide.Blue, -6.3f, -8.0f, -20), ("whirl", ModelSide.Blue, -2.9f, -8.3f, 0),
        ("whirl", ModelSide.Blue, -2.6f, -2.6f, 40), ("mortar", ModelSide.Blue, -12.3f, 4.5f, 0),
        ("deckhand", ModelSide.Red, 5.6f, 7.3f, 24), ("deckhand", ModelSide.Red, 6.1f, 3.6f, -24), ("crabbow", ModelSide.Red, 10.2f, 2.3f, 22),
        ("deckhand", ModelSide.Red, 6.7f, -3.0f, -20), ("deckhand", ModelSide.Red, 3.0f, -2.5f, 30), ("keelguard", ModelSide.Red, -4.5f, -5.5f, -4),
        ("stilter", ModelSide.Red, 0.9f, -6.6f, 6), ("flarist", ModelSide.Red, 1.9f, -4.3f, -6), ("cask", ModelSide.Red, 6.3f, -6.6f, 0),
        ("kiteray", ModelSide.Red, 9.2f, -1.5f, 20), ("windwell", ModelSide.Red, 13.1f, -7.1f, -16),
    ];

    public override string Name => "battle";

    public override void Build()
    {
        ArenaStage.Build("arena_high_terrace");
        foreach (var (model, side, x, z, turn) in Cast)
            ArenaStage.Put(model, side, Middle + new Vector3(x, 0, z), turn);
    }
}
