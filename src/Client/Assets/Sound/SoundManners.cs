namespace Vantorel;

/// <summary>What a designer says of a sound beside how it is made.</summary>
public sealed class SoundManners
{
    public string name = "";

    /// <summary>Off: its variations come in turn.</summary>
    public bool random = true;

    /// <summary>Its clips stay loaded.</summary>
    public bool do_not_release;

    /// <summary>How loud each variation is; those without a figure are as loud as they were made.</summary>
    public List<float> volumes = [];
}
