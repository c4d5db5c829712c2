namespace Vantorel;

/// <summary>The pictures of crates.</summary>
public static class PackIcons
{
    extension(Packs packs)
    {
        /// <summary>The picture that is named like the crate's model, or the one that the configuration names in its place.</summary>
        [Given]
        public string GetHarvesterIconIdOrDefault(int packCode)
        {
            var code = packs.GetHarvesterCode(packCode);
            return AtlasManager.get.FindSprite(code) != null ? code : ArenaResourcesManager.MapCode(code);
        }
    }
}
