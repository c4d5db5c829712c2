using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Marks the column in which all of a window's content stands, for a <see cref="SnugWindow"/> without a list. It hangs from the top, as high as it is.
/// </summary>
public sealed class WindowColumn : Component;
