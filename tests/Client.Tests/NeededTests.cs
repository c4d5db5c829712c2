using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Lua;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Counts names as words, in code, tests and content: a name that stands only where it is declared does nothing for anybody.</summary>
public sealed partial class NeededTests
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static readonly string house = House();

    /// <summary>How often a class begins, or one of its constructors does.</summary>
    static readonly Dictionary<string, int> declared = Files("src").Where(file => file.EndsWith(".cs", StringComparison.Ordinal))
        .SelectMany(file => Declaration().Matches(Code(file))).CountBy(match => match.Groups["name"].Value).ToDictionary();

    /// <summary>All that somebody has written: the build makes others.</summary>
    static readonly Type[] types =
    [
        .. typeof(App).Assembly.GetReferencedAssemblies().Where(IsOurs).Select(Assembly.Load).Append(typeof(App).Assembly)
            .SelectMany(room => room.GetTypes()).Where(type => !type.FullName!.Contains('<') && declared.ContainsKey(NameOf(type))),
    ];

    /// <summary>Use what this lists, or drop it. What others rely on gets the mark [Given].</summary>
    [Fact]
    public void Every_member_is_named_somewhere()
    {
        var words = Words("src", "tests", "content");
        var members = types.SelectMany(type => type.GetMembers(Own).Where(member => Counts(member, type))).ToLookup(NameOf);
        AssertNone(members.Where(same => words.GetValueOrDefault(same.Key) is > 0 and var times && times <= same.Count())
            .SelectMany(same => same).Where(member => !IsGiven(member)).Select(member => $"{member.DeclaringType}.{member.Name}"));
    }

    /// <summary>A class that only its test names is as idle as one that nobody names.</summary>
    [Fact]
    public void Every_class_is_worn()
    {
        var words = Words("src", "content");
        AssertNone(types.Where(type => words[NameOf(type)] <= declared[NameOf(type)] && !IsGiven(type) && !IsFoundByItsKind(type))
            .Select(type => type.ToString()));
    }

    static void AssertNone(IEnumerable<string> idle)
    {
        var lines = idle.Order().ToArray();
        Assert.True(lines.Length == 0, $"{lines.Length} are named nowhere else:\n{string.Join('\n', lines)}");
    }

    /// <summary>Pictures are found by their base class, extensions by what they extend, and marks lose the end of their names.</summary>
    static bool IsFoundByItsKind(Type type) =>
        type.IsSubclassOf(typeof(ShotScene)) || type.IsDefined(typeof(ExtensionAttribute)) || type.IsSubclassOf(typeof(Attribute));

    static bool Counts(MemberInfo member, Type type) =>
        !type.IsEnum && !type.IsSubclassOf(typeof(Delegate))
        && !member.Name.Contains('<') && !member.Name.StartsWith("__", StringComparison.Ordinal)
        && !member.IsDefined(typeof(CompilerGeneratedAttribute)) && !member.IsDefined(typeof(LuaMemberAttribute))
        && member switch
        {
            MethodInfo method => !method.IsSpecialName && !Accessor().IsMatch(method.Name) && IsOurs(method, method, type),
            PropertyInfo property => property.GetIndexParameters().Length == 0 && !IsPartOfRecord(property, type)
                && IsOurs(property.GetAccessors(true)[0], property, type),
            FieldInfo field => !field.IsSpecialName,
            EventInfo => true,
            _ => false,
        };

    /// <summary>Whoever compares two records, or prints one, asks for all that they are made from.</summary>
    static bool IsPartOfRecord(PropertyInfo property, Type type) =>
        type.GetMethod("PrintMembers", Own) != null && type.GetConstructors().Any(made => made.GetParameters().Any(part => part.Name == property.Name));

    /// <summary>Whether no other library asks for it, nor the language itself.</summary>
    static bool IsOurs(MethodInfo method, MemberInfo member, Type type) =>
        member.Name != "Deconstruct" && IsOurs(method.GetBaseDefinition().DeclaringType!.Assembly.GetName())
        && !type.GetInterfaces().Where(one => !IsOurs(one.Assembly.GetName())).Any(one => one.GetMember(NameOf(member)).Length > 0);

    static bool IsOurs(AssemblyName room) => room.Name!.StartsWith("Vantorel", StringComparison.Ordinal);

    static bool IsGiven(MemberInfo? member) => member != null && (member.IsDefined(typeof(GivenAttribute), inherit: true) || IsGiven(member.DeclaringType));

    static string NameOf(MemberInfo member) => member.Name.Split('.')[^1].Split('`')[0];

    static Dictionary<string, int> Words(params string[] folders)
    {
        var words = new Dictionary<string, int>();
        var counts = words.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var text in folders.SelectMany(Files).Select(Code))
        {
            foreach (var word in Word().EnumerateMatches(text))
            {
                var name = text.AsSpan(word.Index, word.Length);
                counts[name] = counts.TryGetValue(name, out var times) ? times + 1 : 1;
            }
        }
        return words;
    }

    static IEnumerable<string> Files(string folder) => Directory.EnumerateFiles(Path.Combine(house, folder), "*", SearchOption.AllDirectories)
        .Where(file => Path.GetExtension(file) is ".cs" or ".xml" or ".lua" or ".json" && !Made().IsMatch(file));

    static string Code(string file) => Comment().Replace(File.ReadAllText(file), match => match.Value[0] == '"' ? match.Value : "");

    static string House([CallerFilePath] string here = "") => Path.GetFullPath("../..", Path.GetDirectoryName(here)!);

    [GeneratedRegex(@"[\\/](obj|bin)[\\/]")]
    private static partial Regex Made();

    [GeneratedRegex(@"""(?:\\.|[^""\\\n])*""|//.*|<!--[\s\S]*?-->")]
    private static partial Regex Comment();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    [GeneratedRegex("^[gs]et_")]
    private static partial Regex Accessor();

    [GeneratedRegex(@"\b(?:class|record struct|record|struct|interface|enum|delegate [\w<>?]+) (?<name>\w+)|(?m)^ *(?:public|internal|protected|private|static) (?<name>\w+)\(")]
    private static partial Regex Declaration();
}
