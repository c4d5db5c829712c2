/*
 * Grades of shadow quality, numbered so that a better one compares higher.
 */
namespace Vantorel;

public enum SHADOW_QUALITY_ENUM
{
    NONE = 0,
    SIMPLE = 1,
    GOOD = 2,
    EXCELLENT = 3,
}
