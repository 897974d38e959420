using LV.CorePlatform.Utils;

namespace LV.CorePlatform.Base.Client.Part;

/// <summary>Downloads users' pictures into textures. A platform's subclass says whose, and keeps the three tables.</summary>
public abstract class BaseImageLoading : Component
{
    const int MostBytes = 4 << 20, LongestSide = 2048, FirstSide = 64;

    /// <summary>Pictures that are ready, and those that are on their way.</summary>
    protected readonly Dictionary<BaseUserInfo, Texture> _StoredPictures = [], _WaitingLoadedPictures = [];

    /// <summary>The users whose pictures are being loaded, by texture. Only these are announced.</summary>
    protected readonly Dictionary<Texture, BaseUserInfo> _LoadingImages = [];

    public bool TryLoadingFromStored(BaseUserInfo id, ref Texture? textureStore)
    {
        if (!_StoredPictures.TryGetValue(id, out var picture) && !_WaitingLoadedPictures.TryGetValue(id, out picture)) return false;
        textureStore = picture;
        return true;
    }

    public void UnloadPlayingWithImage(BaseUserInfo id)
    {
        _StoredPictures.Remove(id);
        _WaitingLoadedPictures.Remove(id);
    }

    /// <summary>The texture, made when there is none, gets the picture in a later frame. If that fails it keeps what it shows.</summary>
    public void StartLoadingImage(ref Texture? textureStore, string? imageURL)
    {
        if (imageURL is null) return;
        if (textureStore == null) textureStore = new Texture(FirstSide, FirstSide);
        Run(WaitForFullyLoaded(Downloads.Fetch(imageURL, MostBytes), textureStore));
    }

    IEnumerator<Wait> WaitForFullyLoaded(Task<byte[]> download, Texture target)
    {
        do yield return Wait.NextFrame;
        while (!download.IsCompleted);
        var announced = _LoadingImages.Remove(target, out var user);
        if (TryCopy(download, target) && announced) PlatformEvents.UserPictureLoaded(user);
    }

    static bool TryCopy(Task<byte[]> download, Texture target)
    {
        try
        {
            var picture = Texture.FromBytes(download.GetAwaiter().GetResult(), longestSide: LongestSide);
            target.Resize(picture.Width, picture.Height, picture.Mips);
            target.SetPixels(0, 0, picture.Width, picture.Height, picture.Pixels);
            picture.Destroy();
            return true;
        }
        catch (Exception error)
        {
            Debug.LogWarning("A user's picture could not be loaded: {0}", error.Message);
            return false;
        }
    }
}
