using Vantorel.Engine;

namespace Vantorel;

/// <summary>Takes a picture that has been fetched, and lets it appear.</summary>
public sealed class UrlImageUpdater : Component
{
    const string Appearing = "url_image_load_alpha_offset";

    public RawImage ThisImage = null!;

    public void UpdateImage(Texture? texture) => ThisImage.Texture = texture;

    protected override void OnEnabled() => Object.Get<ClipPlayer>()?.Play(Appearing);
}
