using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Fetches pictures from the web, each once for all who ask for it, and keeps the last hundred: who shows one again has it at once.
/// Pictures of the pool belong to it, and are destroyed when newer ones push them out.
/// </summary>
public sealed class TextureDownloadManager : MonoSingleton<TextureDownloadManager>
{
    const int TEXTURE_POOL_SIZE = 100;

    readonly List<Loader> _loading_list = [];

    public TextureDownloadManager() => TexturesPool.RemoveOnSizeExceededEvent += static item => item.texture?.Dispose();

    /// <summary>The oldest first.</summary>
    public FixedSizeQueue<TexturePoolItem> TexturesPool { get; } = new(TEXTURE_POOL_SIZE);

    /// <param name="width">In pixels; -1 leaves it as it is.</param>
    /// <param name="callback">Hears the picture with its address, or nothing when it cannot be had or was pushed out of the pool.</param>
    public void Load(string url, int width, int height, bool addToPool, Action<Texture?, string?> callback)
    {
        if (string.IsNullOrEmpty(url))
        {
            callback(null, url);
            return;
        }
        if (addToPool)
        {
            if (GetFromPool(url) is { } ready)
            {
                callback(ready, url);
                return;
            }
            if (Find(url) == null)
                TexturesPool.Enqueue(new(url));
        }
        Load(new DownloadElement(url, width, height), texture =>
        {
            if (addToPool && texture != null)
            {
                if (Find(url) is { } item)
                    item.texture = texture;
                else
                {
                    texture.Dispose();
                    texture = null;
                }
            }
            callback(texture, texture == null ? null : url);
        });
    }

    /// <summary>The picture belongs to whoever asks; null when it cannot be had.</summary>
    public void Load(DownloadElement element, Action<Texture?> callback)
    {
        if (_loading_list.Find(loader => loader.El.url == element.url) is { } underWay)
        {
            underWay.Callbacks.Add(callback);
            return;
        }
        var loader = new Loader(element, callback);
        _loading_list.Add(loader);
        loader.Job = Job.make(LoadSteps(loader));
    }

    /// <summary>Null also while it is on its way.</summary>
    public Texture? GetFromPool(string url) => Find(url)?.texture;

    /// <summary>Gives up on that picture: whoever waits for it gets nothing.</summary>
    public void Stop(string url) => Stop(loader => loader.El.url == url);

    [Given] public void StopAllUnless(IReadOnlyCollection<string> urls_to_skip) => Stop(loader => !urls_to_skip.Contains(loader.El.url));

    [Given]
    public void ClearPool()
    {
        foreach (var item in TexturesPool)
            item.texture?.Dispose();
        TexturesPool.Clear();
    }

    TexturePoolItem? Find(string url)
    {
        foreach (var item in TexturesPool)
            if (item.url == url)
                return item;
        return null;
    }

    void Stop(Predicate<Loader> isMeant)
    {
        foreach (var loader in _loading_list.FindAll(isMeant))
        {
            loader.Job?.kill();
            Finish(loader, null);
        }
    }

    IEnumerator<Wait?> LoadSteps(Loader loader)
    {
        Texture? texture = null;
        if (WebUtils.check_supported_external_image(loader.El.url))
        {
            var picture = WebPicture.Fetch(loader.El);
            yield return Wait.While(() => !picture.IsCompleted);
            if (picture.IsCompletedSuccessfully)
                texture = picture.Result.ToTexture(loader.El.url);
            else
                wzLog.Debug(this, $"Error attempting to load profile image: {picture.Exception?.GetBaseException().Message}");
        }
        else
        {
            wzLog.Error(this, "External image must be png or jpeg!");
        }
        Finish(loader, texture);
    }

    void Finish(Loader loader, Texture? texture)
    {
        _loading_list.Remove(loader);
        foreach (var callback in loader.Callbacks)
            callback(texture);
    }

    sealed class Loader(DownloadElement el, Action<Texture?> callback)
    {
        public DownloadElement El => el;
        public List<Action<Texture?>> Callbacks { get; } = [callback];
        public Job? Job { get; set; }
    }
}

/// <summary>A picture that is wanted, in a size of its own or as it is.</summary>
public sealed record DownloadElement(string url, int newWidth = -1, int newHeight = -1);

/// <summary>A picture of the pool; null while it is on its way.</summary>
public sealed class TexturePoolItem(string url)
{
    public string url { get; } = url;
    public Texture? texture { get; set; }
}
