using KZ.Content.Platform;

namespace KZ.Content;

/// <summary>Enters everything that ships with the game under its key.</summary>
public static class Catalogue
{
    public static void Register()
    {
        Assets.Register(BruiserTemplate.Key, BruiserTemplate.Build);
        Scenes.Register(Arena.Key, Arena.Build);
        ToyFigure.Register();
        BruiserSounds.Register();
        Sounds.SoundContent.Register();
        PlatformContent.Register();
        Interface.InterfaceContent.Register();
    }
}
