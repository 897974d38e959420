using KZ.Core;

namespace KZ.View;

/// <summary>Holds a headset's templates for its fade and its interface. So far nobody uses either.</summary>
public sealed class KZCamera : Component
{
    public const string FadePath = "FadeQuad", GuiPath = "VRGUI";

    public GameObject? _VRGUIRef;

    public Template? _FadePrefab { get; private set; }
    public Template? _VRGUIPrefab { get; private set; }

    protected override void OnCreated()
    {
        (_FadePrefab, _VRGUIPrefab) = (Fetch(FadePath), Fetch(GuiPath));
    }

    /// <summary>Asking the cache for what it lacks is an error line, so that comes last.</summary>
    static Template? Fetch(string path) =>
        ResourcePrefabCacher.PrefabCacheList.GetValueOrDefault(path).Live() ?? BuiltIn.Get<Template>(path).Live() ?? ResourcePrefabCacher.GetPrefab(path);
}
