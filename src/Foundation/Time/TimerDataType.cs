namespace Vantorel;

/// <summary>Whose a timer is. A timer is known by its number together with this.</summary>
public enum TimerDataType
{
    unspecified = 0,
    quest = 1,
    inboxMsg = 2,
    shop = 3,
}
