namespace Vantorel.Engine;

/// <summary>
/// A component that brings objects of its own below its object, such as the bones of a model. While a template is compiled it is called
/// once its plain fields are filled and before references are resolved, so that references reach these objects and copies hold them.
/// </summary>
public interface IGrowsChildren
{
    void GrowChildren();
}
