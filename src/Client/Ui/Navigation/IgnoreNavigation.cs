using Vantorel.Engine;

namespace Vantorel;

/// <summary>The marker of a gamepad never stands on this control.</summary>
public sealed class IgnoreNavigation : Component;
