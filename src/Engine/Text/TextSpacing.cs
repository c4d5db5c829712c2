namespace Vantorel.Engine;

/// <summary>Room added after each sign, each blank, each line and each paragraph, in hundredths of the font size.</summary>
readonly record struct TextSpacing(float Sign, float Word, float Line, float Paragraph);
