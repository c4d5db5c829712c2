using Vantorel.Engine;

namespace Vantorel;

/// <summary>The marker of a gamepad comes here only when the player takes it.</summary>
public sealed class IgnoreAutoSelect : Component;
