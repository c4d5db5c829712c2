namespace Vantorel.Engine;

[Flags]
public enum FontFlags
{
    None = 0,
    Bold = 1,
    Italic = 2,

    /// <summary>Small letters are shown as capitals.</summary>
    Capitals = 4,
}
