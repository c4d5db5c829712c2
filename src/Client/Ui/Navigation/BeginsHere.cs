using Vantorel.Engine;

namespace Vantorel;

/// <summary>The marker of a gamepad comes to this control first, though others stand before it.</summary>
public sealed class BeginsHere : Component;
