using Vantorel.Engine;

namespace Vantorel;

/// <summary>An invisible margin around a button that takes the pointer, too.</summary>
public sealed class Wz_BtnExpander : Graphic;
