using Audio;
using KZ.Core;

namespace KZ.Content;

/// <summary>The object that stays from the start to the end, with everything that hangs on it.</summary>
public static class GlobalObject
{
    /// <summary>The label of assets that the start loads for everybody: <c>Global.Instance.Resources</c> has them by key.</summary>
    public const string Shared = "Shared";

    public static Global Make()
    {
        var global = Global.Make();
        GameCamera.Make(global);
        var audio = new GameObject("Audio", global.Transform);
        audio.Add<AudioController>();
        audio.Add<AudioMixerController>();
        audio.Add<AudioResourceLoader>();
        WardrobeContent.Pool(new GameObject("Costumes", global.Transform));
        return global;
    }
}
