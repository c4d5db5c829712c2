using System.Reflection;
using System.Runtime.CompilerServices;
using static Vantorel.Tests.CompiledCode;

namespace Vantorel.Tests;

/// <summary>What is made has to be made anew whenever anything changes that it comes from.</summary>
public class SourceTests
{
    /// <summary>Nothing is made with a scene or a graphics card. Whatever is there for them changes no made file.</summary>
    static readonly Type[] beyond =
        [typeof(Thing), typeof(Component), typeof(Texture), typeof(Engine.Material), typeof(Gpu), typeof(GpuState), typeof(Unloading)];

    public static TheoryData<string> Makers => [.. typeof(IMaker).Assembly.GetTypes().Where(IsMaker).Select(type => type.Name)];

    [Theory]
    [MemberData(nameof(Makers))]
    public void A_maker_names_all_code_that_it_runs(string name)
    {
        var maker = typeof(IMaker).Assembly.GetTypes().Single(type => type.Name == name);
        var named = ((IMaker)Activator.CreateInstance(maker)!).Code.Select(part => Path.GetFullPath(part, Sources())).ToList();
        Assert.All(named, part => Assert.True(Path.Exists(part), part));
        var files = new[] { "Foundation", "Engine", "Maker" }.SelectMany(room => Directory.EnumerateFiles(Path.Combine(Sources(), room), "*.cs",
            SearchOption.AllDirectories)).ToLookup(file => Path.GetFileNameWithoutExtension(file));
        var forgotten = ReachOf(maker).SelectMany(type => files[type.Name])
            .Where(file => !named.Exists(part => file == part || file.StartsWith(part + Path.DirectorySeparatorChar)));
        Assert.Empty(forgotten);
    }

    // The build compares the list's time with those of the texts: a newer one would say that all of them are made.
    [Fact]
    public void A_run_that_fails_leaves_the_list_as_old_as_it_was()
    {
        var folder = Directory.CreateTempSubdirectory("vantorel-maker");
        var (list, before) = (Path.Combine(folder.FullName, "done"), DateTime.UnixEpoch.AddYears(50));
        // Nothing can be made where files lie in place of folders.
        foreach (var name in new[] { "done", "made", "apart" })
            File.Create(Path.Combine(folder.FullName, name)).Dispose();
        File.SetLastWriteTimeUtc(list, before);
        Assert.ThrowsAny<Exception>(() => typeof(IMaker).Assembly.EntryPoint!.Invoke(null, [new[] { folder.FullName, Sources() }]));
        Assert.Equal((before, true), (File.GetLastWriteTimeUtc(list), File.ReadAllText(list) != ""));
        folder.Delete(recursive: true);
    }

    /// <summary>All classes of our own to whose code a class comes, however far away they stand.</summary>
    static HashSet<Type> ReachOf(Type maker)
    {
        var (types, methods, next) = (new HashSet<Type>(), new HashSet<MethodBase>(), new Stack<MethodBase>());
        Take(maker);
        while (next.TryPop(out var method))
            foreach (var (member, _) in NamedIn(method))
            {
                Take(member as Type ?? member.DeclaringType!);
                if (member is MethodBase called && IsOurs(called.DeclaringType!))
                    Follow(called);
            }
        return [.. methods.Select(method => Outermost(method.DeclaringType!))];

        // Whoever knows a class may call what it overrides.
        void Take(Type type)
        {
            if (IsOurs(type) && types.Add(type))
                foreach (var method in type.GetMembers(Own).OfType<MethodBase>())
                    if (method.IsVirtual || method is ConstructorInfo { IsStatic: true })
                        Follow(method);
        }

        void Follow(MethodBase method)
        {
            if (methods.Add(method))
                next.Push(method);
        }
    }

    static bool IsMaker(Type type) => type.IsClass && type.IsAssignableTo(typeof(IMaker));

    static bool IsOurs(Type type) => type.Assembly.GetName().Name!.StartsWith(nameof(Vantorel), StringComparison.Ordinal)
        && !beyond.Any(one => type == one || one != typeof(Thing) && type.IsSubclassOf(one));

    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    static string Sources([CallerFilePath] string own = "") => Path.GetFullPath(Path.Combine(Path.GetDirectoryName(own)!, "../../src"));
}
