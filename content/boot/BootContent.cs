/*
 * Registers the first scene, the version data and the children of the global object. Register
 * builds none of those children: AddChild only stores a recipe, which runs when the global
 * object's template is built. Input and Manager are such recipes and fill the node they are given.
 */
using KZ.Canal;
using KZ.Core;
using KZ.Data.Loading;
using KZ.Game;
using KZ.Input;
using KZ.Setup;
using Skein.Threading;

namespace KZ.Content;

static class BootContent
{
    public static void Register()
    {
        // The first scene, number 0, starts the game.
        Scenes.Register(GlobalSceneLoader.BOOT_LOAD_SCENE, BootScene.Build);
        GameVersion.Register();
        GlobalObject.Register();
        GlobalObject.AddChild("Threads", static node => node.Add<EngineThreadHandler>());
        GlobalObject.AddChild("Texts", static node => node.Add<LocalizationLoader>());
        GlobalObject.AddChild("Input", Input);
        // The cache has the same key as the one that the global object's own ResourceLoader gets.
        GlobalObject.AddChild("Graphics", static node => node.Add<GraphicsManager>()._resources = new ResourceCache(GlobalObject.Shared));
        GlobalObject.AddChild("Global Manager", Manager);
        GlobalObject.AddChild("Save icon", SaveIcon.Build);
        BuiltIn.Register(KZAvisoLegal.LogoPath, static () => Artwork.Read(Artwork.Face));
        // This adds one more child, "Loading screen", so its recipe is registered after those
        // above.
        LoadingScreen.Register();
    }

    static void Input(GameObject node)
    {
        node.Add<EngineInputSystemManager>();
        node.Add<InputUserDataStorage>();
    }

    static void Manager(GameObject node)
    {
        node.Tag = "Global Manager";
        node.Add<TimeManager>();
        node.Add<DebugHandler>();
        node.Add<CursorManagement>(static cursor => (cursor.cursorTexture, cursor.hotSpot) = (Artwork.Read(Artwork.Cursor), new Vector2(8, 7)));
        var manager = node.Add<GlobalManager>();
        manager.DebugManagerTemplate = new Template("Debug Manager", Overlay.Build);
        manager.PauseManagerTemplate = new Template("Pause Manager", Interface.PausePages.Build);
    }
}
