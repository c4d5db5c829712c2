using System.Reflection;
using System.Reflection.Emit;

namespace Vantorel.Tests;

/// <summary>
/// All members that the compiled code of some classes calls or reads. One that only calls itself isn't among them, nor a field that is only set.
/// </summary>
sealed class References
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
    const byte LongCode = 0xFE;

    static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    // Copies of generic members, one for each type that they are used with, share this.
    readonly HashSet<(Module, int)> found = [];

    public References(IEnumerable<Type> types)
    {
        foreach (var type in types)
            foreach (var method in type.GetMembers(Own).OfType<MethodBase>())
                if (method.GetMethodBody()?.GetILAsByteArray() is { } body)
                    Read(method, body);
    }

    public bool Contains(MemberInfo member) => found.Contains((member.Module, member.MetadataToken));

    void Read(MethodBase method, byte[] body)
    {
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var arguments = method.IsGenericMethodDefinition ? method.GetGenericArguments() : null;
        for (var at = 0; at < body.Length;)
        {
            var code = codes[body[at] == LongCode ? (short)(LongCode << 8 | body[at + 1]) : body[at]];
            at += code.Size;
            if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok
                && code != OpCodes.Stfld && code != OpCodes.Stsfld && method.Module.ResolveMember(BitConverter.ToInt32(body, at), typeArguments, arguments) is { } member && member != method)
                found.Add((member.Module, member.MetadataToken));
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
    }
}
