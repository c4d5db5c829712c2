using Vantorel.Engine;

namespace Vorrak;

/// <summary>A Captain's body or one of his hands, as screens use it on which nobody fights.</summary>
public interface IArenaHeroPartViewController
{
    /// <summary>Puts the part into its pose of rest.</summary>
    void OnInstantiate();

    /// <summary>The room that light takes when the part is raised; null when a usual one does.</summary>
    BoxCollider? GetUpgradeFxBoundCollider { get; }

    /// <summary>Where marks on screens point.</summary>
    SceneObject? GetHeroPartUiPointerTransform { get; }
}
