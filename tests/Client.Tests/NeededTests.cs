using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Lua;
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Finds what does nothing for anybody. Content, scripts and tests know members and classes by their names.</summary>
public sealed partial class NeededTests
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static readonly string house = House();

    /// <summary>How often a class begins, or one of its constructors does.</summary>
    static readonly Dictionary<string, int> declared = Code("src")
        .SelectMany(code => Declaration().Matches(code)).CountBy(match => match.Groups["name"].Value).ToDictionary();

    static readonly Type[] compiled =
    [
        .. typeof(App).Assembly.GetReferencedAssemblies().Where(IsOurs).Select(Assembly.Load).Append(typeof(App).Assembly).SelectMany(room => room.GetTypes()),
    ];

    /// <summary>Without what the build makes.</summary>
    static readonly Type[] written = [.. compiled.Where(type => !type.FullName!.Contains('<') && declared.ContainsKey(NameOf(type)))];

    static readonly References references = new(compiled);

    /// <summary>Use what this lists, or drop it. What belongs to something that is kept whole gets the mark [Given].</summary>
    [Fact]
    public void Every_member_is_used()
    {
        var words = Words([.. Code("tests"), .. Code("content"), .. Code("src").SelectMany(code => Quoted().Matches(code)).Select(match => match.Value)]);
        AssertNone(written.SelectMany(type => type.GetMembers(Own).Where(member => Counts(member, type) && !words.ContainsKey(NameOf(member))
            && !IsGiven(member) && !Ways(member).Any(references.Contains)).Select(member => $"{type}.{member.Name}")));
    }

    [Fact]
    public void Nothing_that_the_game_uses_has_the_mark_of_what_it_does_not() =>
        AssertNone(written.SelectMany(type => type.GetMembers(Own)
            .Where(member => member.IsDefined(typeof(GivenAttribute)) && Ways(member).Any(references.Contains)).Select(member => $"{type}.{member.Name}")));

    /// <summary>A class that only its test or itself names is as idle as one that nobody names.</summary>
    [Fact]
    public void Every_class_is_worn()
    {
        var words = Words([.. Code("src"), .. Code("content")]);
        var inContent = Words(Code("content"));
        AssertNone(written.Where(type => !IsGiven(type) && !IsFoundByItsKind(type) && (words[NameOf(type)] <= declared[NameOf(type)]
            || KnowsItsUsers(type) && !inContent.ContainsKey(NameOf(type)) && !references.HasUser(type)
                && !written.Any(other => other.IsSubclassOf(type)))).Select(type => type.ToString()));
    }

    static void AssertNone(IEnumerable<string> idle)
    {
        var lines = idle.Order().ToArray();
        Assert.True(lines.Length == 0, $"{lines.Length} are not as they should be:\n{string.Join('\n', lines)}");
    }

    /// <summary>Pictures are found by their base class, extensions by what they extend, and marks lose the end of their names.</summary>
    static bool IsFoundByItsKind(Type type) =>
        type.IsSubclassOf(typeof(ShotScene)) || type.IsDefined(typeof(ExtensionAttribute)) || type.IsSubclassOf(typeof(Attribute));

    /// <summary>What stands in another class belongs to it, and the compiler copies constants.</summary>
    static bool KnowsItsUsers(Type type) =>
        type is { IsClass: true, IsNested: false } && !type.GetFields(Own).Any(field => field.IsLiteral && !field.IsPrivate);

    static bool IsGiven(MemberInfo? member) => member != null && (member.IsDefined(typeof(GivenAttribute), inherit: true) || IsGiven(member.DeclaringType));

    static bool Counts(MemberInfo member, Type type) =>
        !type.IsEnum && !type.IsSubclassOf(typeof(Delegate)) && !member.Name.Contains('<')
        && !member.IsDefined(typeof(CompilerGeneratedAttribute)) && !member.IsDefined(typeof(LuaMemberAttribute))
        && member switch
        {
            MethodInfo method => !method.IsSpecialName && !Accessor().IsMatch(method.Name) && !IsAskedForElsewhere(method, member, type),
            PropertyInfo property => !IsAskedForElsewhere(property.GetAccessors(nonPublic: true)[0], member, type),
            // The compiler copies the value of a constant.
            FieldInfo field => !field.IsSpecialName && !field.IsLiteral,
            EventInfo happening => !IsAskedForElsewhere(happening.AddMethod!, member, type),
            _ => false,
        };

    /// <summary>By a base class, an interface, or the language itself.</summary>
    static bool IsAskedForElsewhere(MethodInfo method, MemberInfo member, Type type) =>
        member.Name == "Deconstruct" || method.GetBaseDefinition() != method
        || !type.IsInterface && type.GetInterfaces().Any(one => one.GetMember(NameOf(member)).Length > 0);

    /// <summary>
    /// What code refers to when it uses the member. Nobody uses what is only kept, nor an event that nobody hears; a member of an interface is used by
    /// whoever asks one of its classes.
    /// </summary>
    static IEnumerable<MemberInfo> Ways(MemberInfo member) => (member switch
    {
        PropertyInfo property => property.GetAccessors(nonPublic: true)
            .Where(way => way == property.GetMethod || !way.IsDefined(typeof(CompilerGeneratedAttribute))),
        EventInfo happening => [happening.AddMethod!],
        _ => (IEnumerable<MemberInfo>)[member],
    }).SelectMany(way => way.DeclaringType!.IsInterface
        ? written.Where(type => type.IsAssignableTo(way.DeclaringType)).SelectMany(type => type.GetMember(way.Name, Own)).Prepend(way)
        : [way]);

    static bool IsOurs(AssemblyName room) => room.Name!.StartsWith("Vantorel", StringComparison.Ordinal);

    static string NameOf(MemberInfo member) => member.Name.Split('.')[^1].Split('`')[0];

    static Dictionary<string, int> Words(IEnumerable<string> texts)
    {
        var words = new Dictionary<string, int>();
        var counts = words.GetAlternateLookup<ReadOnlySpan<char>>();
        foreach (var text in texts)
            foreach (var word in Word().EnumerateMatches(text))
            {
                var name = text.AsSpan(word.Index, word.Length);
                counts[name] = counts.TryGetValue(name, out var times) ? times + 1 : 1;
            }
        return words;
    }

    /// <summary>All files of a folder that name members or classes, without comments.</summary>
    static IEnumerable<string> Code(string folder) => Directory.EnumerateFiles(Path.Combine(house, folder), "*", SearchOption.AllDirectories)
        .Where(file => Path.GetExtension(file) is ".cs" or ".xml" or ".lua" or ".json" && !Made().IsMatch(file))
        .Select(file => Comment().Replace(File.ReadAllText(file), match => match.Value[0] == '"' ? match.Value : ""));

    static string House([CallerFilePath] string here = "") => Path.GetFullPath("../..", Path.GetDirectoryName(here)!);

    [GeneratedRegex(@"[\\/](obj|bin)[\\/]")]
    private static partial Regex Made();

    [GeneratedRegex(@"""(?:\\.|[^""\\\n])*""|//.*|<!--[\s\S]*?-->")]
    private static partial Regex Comment();

    [GeneratedRegex(@"""(?:\\.|[^""\\\n])*""|nameof\(.*?\)")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    [GeneratedRegex("^[gs]et_")]
    private static partial Regex Accessor();

    [GeneratedRegex(@"\b(?:class|record struct|record|struct|interface|enum|delegate [\w<>?]+) (?<name>\w+)"
        + @"|(?m)^ *(?:public|internal|protected|private|static) (?<name>\w+)\(")]
    private static partial Regex Declaration();
}
