namespace Vantorel;

/// <summary>One note as a voice gets it.</summary>
/// <param name="Force">How hard it is played, 1 at most.</param>
/// <param name="Seed">Decides everything that is left to chance in it.</param>
readonly record struct Tone(float Frequency, float Seconds, float Force, uint Seed);
