using System.Globalization;
using System.Runtime.InteropServices;
using Vantorel.Engine;

namespace Vantorel;

public static class DeviceUtils
{
    /// <summary>The numbers under which systems know the makers of graphics cards.</summary>
    static readonly (string Name, int Id)[] Makers =
        [("NVIDIA", 0x10DE), ("AMD", 0x1002), ("ATI", 0x1002), ("Intel", 0x8086), ("Apple", 0x106B), ("Mesa", 0x10005)];

    /// <summary>What the server and a support mail are told about this machine, in a fixed order.</summary>
    public static Dictionary<string, string> GetSystemInfo() => new()
    {
        ["deviceModel"] = RuntimeInformation.RuntimeIdentifier,
        ["deviceName"] = string.Concat(Environment.MachineName.Where(static letter => letter is >= ' ' and <= '~')),
        ["deviceType"] = "Desktop",
        ["deviceUniqueIdentifier"] = Device.Id,
        // The drawing interface tells the card's name and no number.
        ["graphicsDeviceID"] = "0",
        ["graphicsDeviceName"] = Gpu.Name,
        ["graphicsDeviceVendor"] = Gpu.Facts.Vendor,
        ["graphicsDeviceVendorID"] = Number(MakerOf(Gpu.Facts.Vendor)),
        ["graphicsDeviceVersion"] = Gpu.Facts.Version,
        ["graphicsMemorySize"] = Number(Gpu.Facts.MemoryMb),
        ["graphicsShaderLevel"] = Number(Gpu.Facts.ShaderVersion),
        ["maxTextureSize"] = Number(Gpu.Facts.LargestTexture),
        ["npotSupport"] = "Full",
        ["operatingSystem"] = RuntimeInformation.OSDescription,
        ["processorCount"] = Number(Environment.ProcessorCount),
        ["processorType"] = Processor.Name,
        ["processorFrequency"] = Number(Processor.Frequency),
        ["supportedRenderTargetCount"] = Number(Gpu.Facts.RenderTargets),
        // What cards can do and the engine cannot is of no use to the game.
        ["supports3DTextures"] = "False",
        ["supportsAccelerometer"] = "False",
        ["supportsComputeShaders"] = "False",
        ["supportsGyroscope"] = "False",
        ["supportsImageEffects"] = "True",
        ["supportsInstancing"] = "True",
        ["supportsLocationService"] = "False",
        ["supportsRenderTextures"] = "True",
        ["supportsRenderToCubemap"] = "False",
        ["supportsShadows"] = "True",
        ["supportsStencil"] = "0",
        ["supportsVibration"] = "False",
        ["systemMemorySize"] = Number(Device.MemoryMb),
    };

    // Without a window nobody has asked the card.
    static int MakerOf(string? name) => Array.Find(Makers, maker => name?.StartsWith(maker.Name, StringComparison.Ordinal) == true).Id;

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
