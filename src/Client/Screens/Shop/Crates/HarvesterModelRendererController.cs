using Vantorel.Engine;

namespace Vorrak;

/// <summary>Stands on the template of every crate: gives it the look of the place where it is shown, and opens it.</summary>
public sealed class HarvesterModelRendererController : Component
{
    /// <param name="heroContainer">It holds parts for the Captain, and has a lock of its own.</param>
    public void Setup(bool heroContainer, bool forShop) => NotYet.Say("All crates look alike");
}
