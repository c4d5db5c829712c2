namespace Vantorel.Engine;

/// <summary>What the mixing thread has to know of one playing sound.</summary>
/// <param name="Number">Another one for each beginning, and for each jump within a clip.</param>
/// <param name="Start">Seconds into the clip where it begins.</param>
readonly record struct Sounding(int Number, SoundData Data, int Channels, double Start, bool Loop, float Pitch, float Left, float Right);
