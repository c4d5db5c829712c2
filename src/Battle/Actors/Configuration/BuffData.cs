namespace Vorrak;

/// <summary>One buff that works on an actor.</summary>
/// <param name="Owner">The actor that gives it.</param>
/// <param name="AppliedAt">The tick of its first application; renewing keeps it, and with it the rhythm of its damage.</param>
/// <param name="BuffTill">The tick at which it ends.</param>
readonly record struct BuffData(int BuffCode, Actor Owner, int AppliedAt, int BuffTill);
