namespace Vorrak;

/// <summary>A card that a bot plays, or one that commands its hero.</summary>
public readonly record struct BotOrder(int Code, int Level, Int2 Point)
{
    /// <summary>As the battle's log has it.</summary>
    public override string ToString() => ActionsManager.GetActionStringified(Code, Level, Point);
}
