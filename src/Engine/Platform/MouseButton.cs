/*
 * Tells apart the mouse buttons whose presses and releases Input tracks.
 */
namespace Vantorel.Engine;

public enum MouseButton { Left, Right, Middle }
