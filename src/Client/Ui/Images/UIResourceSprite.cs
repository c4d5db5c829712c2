using Vantorel.Engine;

namespace Vantorel;

/// <summary>Shows whichever picture it is given the name of. A name that means none changes nothing.</summary>
public sealed class UIResourceSprite : Component
{
    Image? image;

    public string Uri
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = "";

    protected override void OnCreated()
    {
        image = Object.Get<Image>();
        Show();
    }

    void Show()
    {
        if (Uri != "" && Resources.Load<Sprite>(Uri) is { } sprite)
            image?.Sprite = sprite;
    }
}
