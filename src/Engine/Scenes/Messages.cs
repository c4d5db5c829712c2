/*
 * Calls public methods on an object's components by name; SendUp repeats this on each object up to
 * the root, and an exception in one component is reported without keeping the others from their
 * call.
 */
namespace Vantorel.Engine;

/// <summary>Calls public methods of components by their name.</summary>
static class Messages
{
    public static bool Send(SceneObject to, string method, object? argument)
    {
        var received = false;
        for (var i = 0; i < to.ComponentList.Count; i++)
        {
            var component = to.ComponentList[i];
            if (component.Gone || component.Class.Method(method) is not { } call)
                continue;
            // Set before the call, so a method that throws still counts as received.
            received = true;
            try
            {
                call.Call(component, argument);
            }
            catch (Exception e)
            {
                Device.Report(e, $"{to.Path}: {component.GetType().Name}.{method}");
            }
        }
        return received;
    }

    public static void SendUp(SceneObject from, string method, object? argument)
    {
        for (var to = from; to != null; to = to.Parent)
            Send(to, method, argument);
    }
}
