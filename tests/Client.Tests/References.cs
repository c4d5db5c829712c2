using System.Reflection;

namespace Vantorel.Tests;

/// <summary>
/// All members that the compiled code of some classes calls or reads. One that only calls itself isn't among them, nor a field that is only set, nor
/// <see cref="News"/> that are only told.
/// </summary>
sealed class References
{
    // Copies of generic members, one for each type that they are used with, share this.
    readonly HashSet<(Module, int)> found = [], classes = [];

    public References(IEnumerable<Type> types)
    {
        foreach (var type in types)
            foreach (var method in type.GetMembers(CompiledCode.Own).OfType<MethodBase>())
                Read(method);
    }

    public bool Contains(MemberInfo member) => found.Contains((member.Module, member.MetadataToken));

    /// <summary>Whether another class has to do with this one.</summary>
    public bool HasUser(Type type) => classes.Contains((type.Module, type.MetadataToken));

    void Read(MethodBase method)
    {
        var news = new Stack<MemberInfo>();
        foreach (var (member, isSet) in CompiledCode.NamedIn(method))
            if (member is MethodInfo { IsSpecialName: true } getter && IsNews(getter.ReturnType))
                news.Push(member);
            else if (member.Name is nameof(News.Tell) or $"get_{nameof(News.IsHeard)}" && IsNews(member.DeclaringType!))
                news.TryPop(out _);
            else
                Note(method, member, isSet);
        foreach (var heard in news)
            Note(method, heard, isSet: false);
    }

    static bool IsNews(Type type) => type == typeof(News) || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(News<>);

    void Note(MethodBase user, MemberInfo member, bool isSet)
    {
        if (member != user && !isSet)
            found.Add((member.Module, member.MetadataToken));
        NoteClass(user, member as Type ?? member.DeclaringType!);
        if (member is MethodInfo { IsGenericMethod: true } method)
            Array.ForEach(method.GetGenericArguments(), type => NoteClass(user, type));
    }

    void NoteClass(MethodBase user, Type type)
    {
        if (Outermost(type) != Outermost(user.DeclaringType!))
            classes.Add((type.Module, type.MetadataToken));
        Array.ForEach(type.GetGenericArguments(), argument => NoteClass(user, argument));
    }

    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;
}
