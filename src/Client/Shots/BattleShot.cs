using Vantorel.Engine;

namespace Vantorel;

/// <summary>A battle between two bots at any of its moments, as one of their players sees it, without interface.</summary>
public sealed class BattleShot : ShotScene
{
    /// <summary>How long the views are there before the first picture, so that all of them have arrived.</summary>
    const double Lead = 2;

    BattleStage? stage;

    /// <summary>The number of the battle, see the verb duel.</summary>
    public int Seed = 1;
    public int Level = 9;
    public int Arena = 7;

    /// <summary>Seen by the player of the red side.</summary>
    public bool Red;

    /// <summary>The code of a card that the player drags over the arena; 0 for none.</summary>
    public int Dragged;

    public override string Name => "battle";

    public override void Build()
    {
        Services.StartWithContent();
        stage = BattleStage.Open(Seed, Level, Arena, Red);
    }

    public override double Skip(double seconds)
    {
        var skipped = Math.Max(0, seconds - Lead);
        stage!.Skip(skipped);
        if (Dragged != 0)
            stage.Drag(Dragged);
        return seconds - skipped;
    }
}
