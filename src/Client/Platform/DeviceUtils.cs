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
        ["deviceName"] = string.Concat(Environment.MachineName.Where(c => c is >= ' ' and <= '~')),
        ["deviceType"] = "Desktop",
        ["deviceUniqueIdentifier"] = Device.Id,
        ["graphicsDeviceID"] = "0",
        ["graphicsDeviceName"] = Gpu.Name,
        ["graphicsDeviceVendor"] = "",
        ["graphicsDeviceVendorID"] = "0",
        ["graphicsDeviceVersion"] = "OpenGL 3.3",
        ["graphicsMemorySize"] = "0",
        ["graphicsShaderLevel"] = "33",
        ["maxTextureSize"] = "4096",
        ["npotSupport"] = "Full",
        ["operatingSystem"] = RuntimeInformation.OSDescription,
        ["processorCount"] = Number(Environment.ProcessorCount),
        ["processorType"] = RuntimeInformation.ProcessArchitecture.ToString(),
        ["supportedRenderTargetCount"] = "8",
        ["supports3DTextures"] = "True",
        ["supportsAccelerometer"] = "False",
        ["supportsComputeShaders"] = "False",
        ["supportsGyroscope"] = "False",
        ["supportsImageEffects"] = "True",
        ["supportsInstancing"] = "True",
        ["supportsLocationService"] = "False",
        ["supportsRenderTextures"] = "True",
        ["supportsRenderToCubemap"] = "True",
        ["supportsShadows"] = "True",
        ["supportsStencil"] = "1",
        ["supportsVibration"] = "False",
        ["systemMemorySize"] = Number(Device.MemoryMb),
    };

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
