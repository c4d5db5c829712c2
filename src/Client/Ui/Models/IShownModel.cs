namespace Vantorel;

/// <summary>Something on a model that has to end when the interface no longer shows the model.</summary>
public interface IShownModel
{
    void OnReleaseGameObj();
}
