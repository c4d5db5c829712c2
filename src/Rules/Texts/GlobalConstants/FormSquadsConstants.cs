/*
 * Takes the fame counter's format from FameCounterTagFormat, so a change there shows here too.
 */
namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class FormSquadsConstants
    {
        public const string FameCounterFormat = FameCounterTagFormat;
    }
}
