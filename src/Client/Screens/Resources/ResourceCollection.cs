using Vantorel.Engine;

namespace Vantorel;

/// <summary>The icons of several currencies on one spot, of which one is shown.</summary>
public sealed class ResourceCollection : Component
{
    public Image minerals = null!, redmin = null!;

    public void SetResource(ResourceType type) => (minerals.Object.Active, redmin.Object.Active) = (type == ResourceType.minerals, type == ResourceType.redmin);
}
