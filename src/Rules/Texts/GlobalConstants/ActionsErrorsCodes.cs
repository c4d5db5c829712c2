namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class ActionsErrorsCodes
    {
        /// <summary>What the player reads for an answer of the rules or the server; the answer itself when there are no words for it.</summary>
        public static string GetLocalizedValue(string code) => TextOf(code) is { Length: > 0 } text ? text : code;

        /// <summary>The same, but nothing when there are no words for it.</summary>
        internal static string TextOf(string code)
        {
            for (var i = 0; i < Table.Members.Count; i++)
                if (Table.Members[i].Code == code)
                    return Table[i];
            return "";
        }
    }
}
