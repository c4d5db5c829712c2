using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A battle in the middle of its evening, without interface and effects: how actors stand on an arena.</summary>
public sealed class BattleShot : ShotScene
{
    // Model, side, place towards the red side and to the left, turn from straight ahead, and what they do.
    static readonly (string Model, ModelSide Side, float X, float Z, float Turn, string State, float At)[] Cast =
    [
        ("keelguard", ModelSide.Blue, 3.4f, 5.5f, 4, "Attack", 0.2f), ("flarist", ModelSide.Blue, -0.2f, 6.3f, 4, "Walk", 0.2f),
        ("flarist", ModelSide.Blue, -3.2f, 4.5f, -4, "Walk", 0.6f), ("bellmender", ModelSide.Blue, -5.4f, 7.1f, 0, "Idle", 0),
        ("captain", ModelSide.Blue, -4.7f, 1.9f, -14, "Idle", 0), ("kiteray", ModelSide.Blue, -0.6f, 0.9f, 6, "Idle", 0.3f),
        ("deckhand", ModelSide.Blue, -6.4f, -3.4f, 22, "Attack", 0.24f), ("deckhand", ModelSide.Blue, -6.3f, -8.0f, -20, "Attack", 0.36f),
        ("whirl", ModelSide.Blue, -2.9f, -8.3f, 0, "Idle", 0), ("whirl", ModelSide.Blue, -2.6f, -2.6f, 40, "Idle", 0),
        ("mortar", ModelSide.Blue, -12.3f, 4.5f, 0, "Idle", 0),
        ("deckhand", ModelSide.Red, 5.6f, 7.3f, 24, "Attack", 0.2f), ("deckhand", ModelSide.Red, 6.1f, 3.6f, -24, "Attack", 0.34f),
        ("crabbow", ModelSide.Red, 10.2f, 2.3f, 22, "Idle", 0), ("deckhand", ModelSide.Red, 6.7f, -3.0f, -20, "Walk", 0.2f),
        ("deckhand", ModelSide.Red, 3.0f, -2.5f, 30, "Walk", 0.7f), ("keelguard", ModelSide.Red, -4.5f, -5.5f, -4, "Attack", 0.3f),
        ("stilter", ModelSide.Red, 0.9f, -6.6f, 6, "Idle", 0), ("flarist", ModelSide.Red, 1.9f, -4.3f, -6, "Walk", 0.7f),
        ("cask", ModelSide.Red, 6.3f, -6.6f, 0, "Walk", 0.3f), ("kiteray", ModelSide.Red, 9.2f, -1.5f, 20, "Idle", 0.7f),
        ("windwell", ModelSide.Red, 13.1f, -7.1f, -16, "Idle", 0),
    ];

    public override string Name => "battle";

    public override void Build()
    {
        ArenaStage.Build("arena_high_terrace");
        ArenaStage.PutLights();
        foreach (var (model, side, x, z, turn, state, at) in Cast)
            ArenaStage.Put(model, side, ArenaStage.Middle + new Vector3(x, 0, z), turn).Pose(state, at);
    }
}
