/*
 * Tells left from right for hands, with fixed numbers 0 and 1.
 */
namespace Vorrak;

public enum HAND_TYPE_ENUM { LEFT = 0, RIGHT = 1 }
