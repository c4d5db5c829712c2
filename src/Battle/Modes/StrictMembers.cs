using System.Reflection;
using Lua;
using Lua.Runtime;

namespace Vorrak;

/// <summary>
/// Tells a script so when it asks an object of the battle for what that doesn't offer: a name that is misspelt, or one that the program keeps for itself, as it
/// would part the machines of two players. What can't be set from outside can't be set by a script, either.
/// </summary>
static class StrictMembers
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Once for the program: all battles share what an object does when a script asks it.</summary>
    public static void Guard(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type.IsDefined(typeof(LuaObjectAttribute), inherit: false))
                Guard(type, (LuaTable)type.GetProperty("Metatable", Declared)!.GetValue(null)!);
    }

    static void Guard(Type type, LuaTable table)
    {
        var writable = new Dictionary<string, bool>();
        foreach (var member in type.GetMembers(Declared))
            if (member.GetCustomAttribute<LuaMemberAttribute>() is { } mark)
                writable[mark.Name ?? member.Name] = member is FieldInfo { IsInitOnly: false }
                    or PropertyInfo { SetMethod.IsPublic: true } or PropertyInfo { SetMethod: not null, GetMethod.IsPublic: false };
        Wrap(Metamethods.Index, writable.ContainsKey, "offers scripts no");
        Wrap(Metamethods.NewIndex, name => writable.GetValueOrDefault(name), "lets no script set its");

        void Wrap(string operation, Func<string, bool> allows, string refusal)
        {
            var inner = table[operation].Read<LuaFunction>();
            table[operation] = new LuaFunction(operation, (ask, cancel) =>
            {
                var name = ask.GetArgument(1).ToString();
                if (!allows(name))
                    throw new ArgumentException($"{type.Name} {refusal} {name}. What it does offer is marked as a LuaMember in {type.Name}.cs.");
                foreach (var argument in ask.Arguments)
                    ask.State.Push(argument);
                return ask.State.RunAsync(inner, ask.ArgumentCount, ask.ReturnFrameBase, cancel);
            });
        }
    }
}
