using System.Collections.Frozen;

namespace Vantorel;

/// <summary>Carries one step of a command out. Returns its error, or null.</summary>
delegate JsonMap? Operation(ModifierCall call);

/// <summary>
/// Knows every operation by the name that the configuration uses. The names are shared with the server:
/// one that is missing here would fail the whole command.
/// </summary>
static class ModifiersCaller
{
    static readonly FrozenDictionary<string, Operation> Operations = new[]
    {
        NumberOperations.Table, LookUps.Table, WorldEdits.Table, Checks.Table, NestedActions.Table, Production.Table, ClientHooks.Table, ServerOnly.Table,
    }.SelectMany(table => table).ToFrozenDictionary();

    public static JsonMap? Call(string method, ModifierCall call) =>
        Operations.TryGetValue(method, out var operation) ? operation(call) : throw new NotImplementedException("The method or operation is not implemented.");
}
