using System.Globalization;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics.X86;
using System.Text;
using Microsoft.Win32;

namespace Vantorel.Engine;

/// <summary>The machine's processor, for whoever has to tell a slow one from a fast one.</summary>
public static class Processor
{
    /// <summary>As its maker calls it. Those that don't tell are named by their kind, such as "Arm64".</summary>
    public static string Name { get; } = MakersName() is { Length: > 0 } name ? name : $"{RuntimeInformation.ProcessArchitecture}";

    /// <summary>In MHz; 0 where nobody tells.</summary>
    public static int Frequency { get; } =
        OperatingSystem.IsWindows() ? Registry.GetValue(@"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0", "~MHz", 0) as int? ?? 0
        : OperatingSystem.IsLinux() ? OfLinux()
        : 0;

    static string MakersName()
    {
        const int First = unchecked((int)0x80000002), Last = unchecked((int)0x80000004);
        if (!X86Base.IsSupported || (uint)X86Base.CpuId(unchecked((int)0x80000000), 0).Eax < unchecked((uint)Last))
            return "";
        var name = new int[12];
        for (var part = First; part <= Last; part++)
            (name[(part - First) * 4], name[(part - First) * 4 + 1], name[(part - First) * 4 + 2], name[(part - First) * 4 + 3]) = X86Base.CpuId(part, 0);
        return Encoding.ASCII.GetString(MemoryMarshal.AsBytes<int>(name)).Trim('\0', ' ');
    }

    static int OfLinux()
    {
        const string Facts = "/proc/cpuinfo";
        var line = File.Exists(Facts) ? File.ReadLines(Facts).FirstOrDefault(static line => line.StartsWith("cpu MHz", StringComparison.Ordinal)) : null;
        return double.TryParse(line?.Split(':')[^1], CultureInfo.InvariantCulture, out var frequency) ? (int)frequency : 0;
    }
}
