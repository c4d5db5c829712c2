using System.Reflection;
using System.Reflection.Emit;

namespace Vantorel.Tests;

/// <summary>
/// All members that the compiled code of some classes calls or reads. One that only calls itself isn't among them, nor a field that is only set, nor
/// <see cref="News"/> that are only told.
/// </summary>
sealed class References
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
    const byte LongCode = 0xFE;

    static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    // Copies of generic members, one for each type that they are used with, share this.
    readonly HashSet<(Module, int)> found = [], classes = [];

    public References(IEnumerable<Type> types)
    {
        foreach (var type in types)
            foreach (var method in type.GetMembers(Own).OfType<MethodBase>())
                if (method.GetMethodBody()?.GetILAsByteArray() is { } body)
                    Read(method, body);
    }

    public bool Contains(MemberInfo member) => found.Contains((member.Module, member.MetadataToken));

    /// <summary>Whether another class has to do with this one.</summary>
    public bool HasUser(Type type) => classes.Contains((type.Module, type.MetadataToken));

    void Read(MethodBase method, byte[] body)
    {
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var arguments = method.IsGenericMethodDefinition ? method.GetGenericArguments() : null;
        var news = new Stack<MemberInfo>();
        for (var at = 0; at < body.Length;)
        {
            var code = codes[body[at] == LongCode ? (short)(LongCode << 8 | body[at + 1]) : body[at]];
            at += code.Size;
            if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
            {
                var member = method.Module.ResolveMember(BitConverter.ToInt32(body, at), typeArguments, arguments)!;
                if (member is MethodInfo { IsSpecialName: true } getter && IsNews(getter.ReturnType))
                    news.Push(member);
                else if (member.Name is nameof(News.Tell) or $"get_{nameof(News.IsHeard)}" && IsNews(member.DeclaringType!))
                    news.TryPop(out _);
                else
                    Note(method, member, isSet: code == OpCodes.Stfld || code == OpCodes.Stsfld);
            }
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
                _ => 4,
            };
        }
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
