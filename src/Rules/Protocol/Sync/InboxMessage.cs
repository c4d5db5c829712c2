/*
 * Holds an inbox message as plain data, plus a check for messages whose countdown has run out.
 * HasTimeParameterAndInThePast localises the text where it has parameters, finds a time marker in
 * the result through TimeMarker, and compares it with the server's clock. It changes nothing, so
 * the answer may differ from one call to the next as time passes.
 */
using System.Text.RegularExpressions;

namespace Vantorel;

public partial class SyncData
{
    /// <summary>One message of the player's inbox, with the command that runs when its button is pressed or its time comes.</summary>
    public sealed partial class InboxMessage : IScrollItemData
    {
        public Type type;
        /// <summary>
        /// Left unset this is Normal, since Low is the one at -1 and 0 stays the middle.
        /// </summary>
        public Priority priority;
        public bool show_button;
        public ColorsValues button_color;
        public string button_text = "";
        public string image_id = "";
        public string text = "";
        public string title = "";
        public List<string>? text_params;
        public List<string>? title_params;

        /// <summary>When it arrived, in milliseconds.</summary>
        public long applied_at;

        public JsonMap action = [];
        public string? sender_name;
        public int action_id;
        public bool empty_timer_strings;
        public bool alternative_timer_strings;
        public string time_in_past_string = "";
        public string time_in_future_string = "";
        public string questId = "";
        public string sound_id = "";
        public int squad_id;
        public Badge? squad_badge;
        public bool time_without_sec;
        public bool hide_if_time_param_in_past = true;
        public int code;
        public bool subscription;

        string? IScrollItemData.Name => null;

        /// <summary>Whether the text counts down to a moment that is over.</summary>
        public bool HasTimeParameterAndInThePast(RulesContext rules)
        {
            // With the flag off the answer is false even when the time is over. Looking for '@' in
            // the raw text first spares the localisation of messages without a marker.
            if (!hide_if_time_param_in_past || !text.Contains('@'))
                return false;
            var shown = text_params is { Count: > 0 } ? rules.Application.Localize(text, text_params) : text;
            return TimeMarker().Match(shown) is { Success: true } marker && long.TryParse(marker.Groups[1].Value, out var time) && time < rules.ServerTimeSec;
        }

        [GeneratedRegex(@"@(\d+)#")]
        private static partial Regex TimeMarker();

        public enum Type
        {
            InviteToSquadMessage = 0,
            DefaultMessage = 1,
            MessageFromSquad = 2,
            ShopInventory = 3,
        }

        public enum Priority
        {
            Low = -1,
            Normal = 0,
            High = 1,
            Highest = 2,
        }
    }
}

/// <summary>The colours that a message's button may have.</summary>
public enum ColorsValues
{
    Red = 0,
    Green = 1,
    Blue = 2,
    Gray = 3,
    Yellow = 4,
    None = 5,
}
