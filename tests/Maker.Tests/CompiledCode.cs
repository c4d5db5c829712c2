/*
 * Walks the IL bytes of a method to find the fields, methods and types that it names. NamedIn
 * looks up each instruction in codes, resolves its operand if that is a metadata token, and skips
 * to the next instruction by the operand's size. A wrong size would make it read operands as
 * instructions from there on.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Vantorel.Tests;

/// <summary>Reads compiled methods.</summary>
static class CompiledCode
{
    public const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    const byte LongCode = 0xFE;

    /// <summary>
    /// Keyed by the signed 16-bit Value, so codes of two bytes have negative keys.
    /// </summary>
    static readonly Dictionary<short, OpCode> codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    /// <summary>All members and types that a method names, in their order, and whether it only sets them.</summary>
    public static IEnumerable<(MemberInfo Member, bool IsSet)> NamedIn(MethodBase method)
    {
        // Abstract methods have no body and so name nothing.
        var body = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        // GetGenericArguments throws for constructors, hence the question first.
        var arguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (var at = 0; at < body.Length;)
        {
            // The bytes FE 01 become 0xFE01, which is -511 as a short, the key of ceq.
            var code = codes[body[at] == LongCode ? (short)(LongCode << 8 | body[at + 1]) : body[at]];
            at += code.Size;
            if (code.OperandType is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                yield return (method.Module.ResolveMember(BitConverter.ToInt32(body, at), typeArguments, arguments)!,
                    code == OpCodes.Stfld || code == OpCodes.Stsfld);
            // A switch holds a count and then that many targets of 4 bytes: three targets take 4 +
            // 12 = 16. The last case also covers ShortInlineR, a 4-byte float.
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
