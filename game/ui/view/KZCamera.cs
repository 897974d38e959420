using KZ.Core;

namespace KZ.View;

/// <summary>Loads templates for the fade and the interface of a headset, which nothing uses yet.</summary>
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

    /// <summary>The last source logs an error if the template is missing, so the others are tried first.</summary>
    static Template? Fetch(string path) =>
        ResourcePrefabCacher.PrefabCacheList.GetValueOrDefault(path).Live() ?? BuiltIn.Get<Template>(path).Live() ?? ResourcePrefabCacher.GetPrefab(path);
}
