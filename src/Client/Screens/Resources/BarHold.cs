namespace Vorrak;

/// <summary>One screen's hold on the resource bar: what is to fly there is not to be counted there before. Nobody ends what others have begun.</summary>
struct BarHold
{
    bool isHeld;

    public void Begin() => UIFormResources.lockUpdateResources = isHeld = true;

    public void End()
    {
        if (isHeld)
            UIFormResources.lockUpdateResources = isHeld = false;
    }
}
