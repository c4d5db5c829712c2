namespace Vorrak;

/// <summary>Shows one part of the Captain with its numbers, and the others that fit in its place.</summary>
public sealed class UIFormHeroHangarDisplay : UIForm
{
    public enum FormState { Hidden = 0, ChangeCard = 1, CardDescription = 2 }

    public FormState State { get; set; }
}
