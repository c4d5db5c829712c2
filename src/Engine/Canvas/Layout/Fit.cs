namespace Vantorel.Engine;

/// <summary>Along which sides a rectangle is as large as its content.</summary>
[Flags]
public enum Fit
{
    None = 0,
    Width = 1,
    Height = 2,
    Both = Width | Height,
}
