using Vantorel.Engine;

namespace Vantorel;

/// <summary>Thinner outlines for texts that were shrunk to fit.</summary>
public sealed class WzFontBestFitTable : Thing
{
    public List<SizeToPresetMap> SizeToPresetMaps = [];

    /// <summary>The entry for the smallest size that is not below the given one; null when all are.</summary>
    public SizeToPresetMap? GetMap(float size) => SizeToPresetMaps.Where(map => map.size >= size).MinBy(map => map.size);

    public sealed class SizeToPresetMap
    {
        /// <summary>The largest font size that it serves.</summary>
        public int size;

        public Material? outlinePreset;
        public Material? shadowPreset;
        public Material? outlineAndShadowPreset;
    }
}
