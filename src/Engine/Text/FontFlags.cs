namespace Vantorel.Engine;

[Flags]
public enum FontFlags
{
    None = 0,
    Bold = 1,
    Italic = 2,
}
