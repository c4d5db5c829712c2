using Vantorel.Engine;

namespace Vorrak;

/// <summary>Owns effects that end together with it.</summary>
public interface IVfxInstantiateUser
{
    List<Pooled<SceneObject>> LinkedVfxWptrList { get; }
    void ClearAllLinkedVfxImpl();
}
