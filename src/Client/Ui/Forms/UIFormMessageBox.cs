namespace Vantorel;

/// <summary>The game's general dialog: a title, a message and up to three answers.</summary>
public sealed class UIFormMessageBox : UIForm
{
    /// <summary>Which answers there are.</summary>
    public enum ButtonsSetup
    {
        YesNoClose = 0,
        YesNo = 1,
        YesClose = 2,
        Yes = 3,
        Close = 4,
        NoButtons = 5,
    }

    public enum WindowMode
    {
        Normal = 0,
        Error = 1,
    }
}
