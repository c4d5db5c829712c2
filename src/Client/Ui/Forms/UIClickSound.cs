namespace Vantorel;

/// <summary>Gives a sound to what has none of its own: a template binds its click to <see cref="UIBase.PlaySound"/>.</summary>
public sealed class UIClickSound : UIBase;
