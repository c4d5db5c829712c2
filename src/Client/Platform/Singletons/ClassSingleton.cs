namespace Vantorel;

/// <summary>A service without a scene object, made when it is first asked for. It can be dropped; the next request makes a new one.</summary>
public abstract class ClassSingleton<T> where T : ClassSingleton<T>, new()
{
    static T? single;

    public static T instance => single ?? Make();

    public static T get => instance;

    public static bool isInstantinated => single != null;

    public static T Create() => instance;

    public static void Destroy() => single = null;

    static T Make()
    {
        Singletons.Add(Destroy);
        return single = new T();
    }
}
