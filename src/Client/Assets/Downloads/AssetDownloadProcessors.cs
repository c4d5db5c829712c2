using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Puts the pictures of a bundle onto the materials that bear their names, or in the place of other pictures.</summary>
/// <param name="picturesToReplace">Names of pictures that the first one of the bundle replaces wherever they are seen; null for materials.</param>
[Given]
public sealed partial class AssetDownloaderMaterialManager(params string[]? picturesToReplace) : IAssetDownloadProcessor
{
    static readonly int MainTexture = Shaders.Id("_MainTex");

    [GeneratedRegex("^midres_|^hires_")]
    private static partial Regex Resolution { get; }

    public IEnumerator<Wait?> process_asset(AssetDownloadMetadata metadata, AssetBundle? bundle, Action<bool> cb)
    {
        Texture[] textures = [.. bundle?.LoadAllTextures() ?? []];
        if (bundle != null && textures.Length == 0)
            wzLog.Error(this, $"Bundle '{metadata.bundle_name}' has no texures !!!");
        yield return null;
        var isApplied = false;
        if (picturesToReplace is not { Length: > 0 })
            foreach (var texture in textures)
                isApplied |= SetupTextureToMaterial(metadata, texture);
        else if (textures.Length > 0)
            isApplied = Replace(textures[0]);
        cb(isApplied);
    }

    public static string GetTextureToSetName(AssetDownloadMetadata metadata, Texture texture) =>
        metadata.RemoveMidresHiresPref ? Resolution.Replace(texture.Name, "") : texture.Name;

    public bool SetupTextureToMaterial(AssetDownloadMetadata metadata, Texture texture)
    {
        if (Resources.Load<Material>(GetTextureToSetName(metadata, texture)) is not { } material)
        {
            wzLog.Error(this, $"Apply texture error: not found materials in holder for texture: {texture.Name}");
            return false;
        }
        if (metadata.CustomMaterialSetupHandler == null)
        {
            material.Set(MainTexture, texture);
            return true;
        }
        var isApplied = false;
        metadata.CustomMaterialSetupHandler(material, texture, success => isApplied = success);
        if (!isApplied)
            wzLog.Error(this, $"Apply texture error -> CustomMaterialSetupHandler: internal error! Texture: {texture.Name}");
        return isApplied;
    }

    bool Replace(Texture texture)
    {
        foreach (var name in picturesToReplace!)
            if (Texture.Load(name)?.TakeOver(texture) == true)
                return true;
        wzLog.Error(this, $"Error applying atlas texture {string.Join(", ", picturesToReplace)} - atlas not found");
        return false;
    }
}

/// <summary>Gives the ground of the arena another picture.</summary>
[Given]
public sealed class AssetDownloaderLandMaterialManager : IAssetDownloadProcessor
{
    // The only part of an arena that is painted; all else has the colours of its palette.
    static readonly LandPart[] LandStructure = [new("Floor", "Floor", "Land_Floor", "_MainTex")];

    public IEnumerator<Wait?> process_asset(AssetDownloadMetadata metadata, AssetBundle? bundle, Action<bool> cb)
    {
        var applied = false;
        foreach (var part in LandStructure)
        {
            var texture = bundle?.LoadAsset<Texture>(part.Texture);
            yield return null;
            if (texture == null)
                continue;
            if (Scene.Find(part.Object)?.Get<Renderer>()?.Shared is not { } material)
                wzLog.Error(this, $"Holder not found - {part.Object}");
            else if (!material.Name.StartsWith(part.Material, StringComparison.Ordinal))
                wzLog.Error(this, $"Wrong material: {part}");
            else
            {
                material.Set(Shaders.Id(part.Slot), texture);
                applied = true;
            }
        }
        cb(applied);
    }

    /// <param name="Object">What is to be changed, by its name in the arena.</param>
    /// <param name="Material">The beginning of its material's name.</param>
    /// <param name="Texture">The picture's name in the bundle.</param>
    sealed record LandPart(string Object, string Material, string Texture, string Slot);
}

/// <summary>Looks for the music that a bundle is named after.</summary>
[Given]
public sealed class AssetDownloaderMusicManagerDelegate : IAssetDownloadProcessor
{
    public IEnumerator<Wait?> process_asset(AssetDownloadMetadata metadata, AssetBundle? bundle, Action<bool> cb)
    {
        var clip = bundle?.LoadAsset<AudioClip>(metadata.bundle_name);
        if (bundle != null && clip == null)
            wzLog.Error(this, $"Error processing bundle {metadata.bundle_name} - bundle does't contain asset");
        cb(clip != null);
        yield break;
    }
}
