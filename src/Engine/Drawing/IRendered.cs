namespace Vantorel.Engine;

/// <summary>Hears right after the camera on the same object has drawn.</summary>
public interface IRendered
{
    void OnRendered(Camera camera);
}
