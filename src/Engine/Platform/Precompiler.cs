using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>Has code translated for the processor on another thread, which would otherwise happen in the frame that first runs it.</summary>
public static class Precompiler
{
    /// <summary>Takes the assemblies of these types in this order, and in each the type's own namespace first. Nothing of them runs.</summary>
    /// <param name="rehearsal">Runs before, on that thread: generic code is translated only for whoever calls it.</param>
    public static void Start(Action rehearsal, params Type[] samples)
    {
        // A single core is better spent on what is needed now, and frames of a fixed length cannot be late.
        if (Environment.ProcessorCount > 1 && Clock.FixedFrame == null)
            new Thread(() => Run(rehearsal, samples)) { Name = nameof(Precompiler), IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
    }

    static void Run(Action rehearsal, Type[] samples)
    {
        try
        {
            rehearsal();
        }
        catch (Exception e)
        {
            Routines.Post(() => Device.Report(e, "a rehearsal"));
        }
        Compile(samples);
    }

    static void Compile(Type[] samples)
    {
        foreach (var sample in samples)
        {
            // Reflection would remember every method, and keep the collector busy in the midst of a battle.
            var code = MetadataOf(sample.Assembly);
            var module = sample.Module.ModuleHandle;
            foreach (var type in code.TypeDefinitions.Select(code.GetTypeDefinition).OrderByDescending(type => NamespaceOf(type, code) == sample.Namespace))
                if (type.GetGenericParameters().Count == 0)
                    foreach (var method in type.GetMethods())
                        if (code.GetMethodDefinition(method) is { RelativeVirtualAddress: not 0 } one && one.GetGenericParameters().Count == 0)
                            Compile(module.GetRuntimeMethodHandleFromMetadataToken(MetadataTokens.GetToken(method)));
            CompileGeneric(code, module);
        }
    }

    // Of what is generic, each kind of value has code of its own: so whatever this code calls of it by name.
    static void CompileGeneric(MetadataReader code, ModuleHandle module)
    {
        foreach (var called in code.MemberReferences)
            if (code.GetMemberReference(called) is var member && member.GetKind() == MemberReferenceKind.Method && member.Parent.Kind == HandleKind.TypeSpecification)
                TryCompile(called);
        for (var i = 1; i <= code.GetTableRowCount(TableIndex.MethodSpec); i++)
            TryCompile(MetadataTokens.MethodSpecificationHandle(i));

        void TryCompile(EntityHandle called)
        {
            try
            {
                RuntimeHelpers.PrepareMethod(module.GetRuntimeMethodHandleFromMetadataToken(MetadataTokens.GetToken(called)));
            }
            catch (Exception e) when (e is ArgumentException or BadImageFormatException or InvalidProgramException)
            {
                // What is generic itself leaves open which values it means, and what is abstract has no code.
            }
        }
    }

    static void Compile(RuntimeMethodHandle method)
    {
        // Virtual methods have no place that could be filled before somebody has asked for it.
        method.GetFunctionPointer();
        RuntimeHelpers.PrepareMethod(method);
    }

    static string NamespaceOf(TypeDefinition type, MetadataReader code)
    {
        while (type.IsNested)
            type = code.GetTypeDefinition(type.GetDeclaringType());
        return code.GetString(type.Namespace);
    }

    static unsafe MetadataReader MetadataOf(Assembly assembly)
    {
        assembly.TryGetRawMetadata(out var start, out var length);
        return new MetadataReader(start, length);
    }
}
