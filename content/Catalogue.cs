using KZ.Content.Platform;

namespace KZ.Content;

/// <summary>Registers everything that ships with the game under its key. Each folder registers its own.</summary>
public static class Catalogue
{
    public static void Register()
    {
        BootContent.Register();
        PlatformContent.Register();
        Sounds.SoundContent.Register();
        Interface.InterfaceContent.Register();
        SettingsContent.Register();
        CameraContent.Register();
        HeadsetContent.Register();
        FigureContent.Register();
        BruiserContent.Register();
        WardrobeContent.Register();
        SkinsContent.Register();
        SceneryContent.Register();
        ThingContent.Register();
        Touch.TouchContent.Register();
        GondolaContent.Register();
        SessionContent.Register();
        ModeContent.Register();
        MenuContent.Register();
        StagesContent.Register();
        DebugContent.Register();
    }
}
