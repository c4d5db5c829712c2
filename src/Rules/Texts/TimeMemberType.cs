namespace Vantorel;

/// <summary>The units in which times are told.</summary>
public enum TimeMemberType
{
    millisecond,
    second,
    minute,
    hour,
    day,
    month,
    year,
}
