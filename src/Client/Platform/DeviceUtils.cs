using System.Globalization;
using System.Runtime.InteropServices;
using Vantorel.Engine;

namespace Vantorel;

public static class DeviceUtils
{
    /// <summary>What the server and a support mail are told about this machine, in a fixed order.</summary>
    public static Dictionary<string, string> GetSystemInfo() => new()
    {
        ["deviceModel"] = RuntimeInformation.RuntimeIdentifier,
        ["deviceType"] = "Desktop",
        ["deviceUniqueIdentifier"] = Device.Id,
        ["graphicsDeviceName"] = Gpu.Name,
        ["graphicsDeviceVendor"] = Gpu.Facts.Vendor,
        ["graphicsDeviceVersion"] = Gpu.Facts.Version,
        ["graphicsMemorySize"] = Number(Gpu.Facts.MemoryMb),
        ["maxTextureSize"] = Number(Gpu.Facts.LargestTexture),
        ["npotSupport"] = "Full",
        ["operatingSystem"] = RuntimeInformation.OSDescription,
        ["processorCount"] = Number(Environment.ProcessorCount),
        ["processorType"] = RuntimeInformation.ProcessArchitecture.ToString(),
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
        ["supportsShadows"] = "False",
        ["supportsStencil"] = "0",
        ["supportsVibration"] = "False",
        ["systemMemorySize"] = Number(Device.MemoryMb),
    };

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
