using Vantorel.Engine;

namespace Vantorel;

/// <summary>The frame of a gamepad's marker lies around this rather than around the control above it, so that it covers none of its words.</summary>
public sealed class MarkedPlace : Component;
