namespace Vantorel;

/// <summary>What a click on a widget, or the coming and going of a form, sounds like.</summary>
public enum SoundTags
{
    Button = 0,
    AutoButton = 1,
    CheckBox = 2,
    Form = 3,
    Icon = 4,
    Switcher = 5,
    None = 6,
}
