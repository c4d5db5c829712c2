namespace Vantorel;

public static partial class GlobalConstants
{
    public static partial class FormInboxConstants
    {
        // What a message's menu can do, as its messages name it.
        public const string MuteAction = "Mute";
        public const string RecconnectAction = "Recconnect";
        public const string ReportAction = "Report";
    }
}
