namespace Vorrak;

/// <summary>Owns effects that end together with it.</summary>
public interface IVfxInstantiateUser
{
    List<PooledObject> LinkedVfxWptrList { get; }
    void ClearAllLinkedVfxImpl();
}
