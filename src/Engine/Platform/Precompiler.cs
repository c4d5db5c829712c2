using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantorel.Engine;

/// <summary>Has code translated for the processor on another thread, which would otherwise happen in the frame that first runs it.</summary>
public static class Precompiler
{
    const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Takes the assemblies of these types in this order, and in each the type's own namespace first. Nothing of them runs.</summary>
    public static void Start(params Type[] samples)
    {
        // A single core is better spent on what is needed now, and frames of a fixed length cannot be late.
        if (Environment.ProcessorCount > 1 && Clock.FixedFrame == null)
            new Thread(() => Compile(samples)) { Name = nameof(Precompiler), IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
    }

    static void Compile(Type[] samples)
    {
        foreach (var sample in samples)
            foreach (var type in sample.Assembly.GetTypes().OrderByDescending(type => type.Namespace == sample.Namespace))
                foreach (var method in type.GetMembers(Declared).OfType<MethodBase>())
                    if (!method.ContainsGenericParameters && !method.IsAbstract && method.GetMethodBody() != null)
                    {
                        // Virtual methods have no place that could be filled before somebody has asked for it.
                        method.MethodHandle.GetFunctionPointer();
                        RuntimeHelpers.PrepareMethod(method.MethodHandle);
                    }
    }
}
