/*
 * Joins the turntable's model, the sign, the notices and an inner menu that holds the list and the
 * editor. Build creates the shared parts first, because both screens reach the model, the store
 * and the sign through the page. Reserve is called before the page is shown; OnFocusGained then
 * places the model, limits the input to that player and opens the list. OnFocusLost clears the
 * inner menu and gives the input back. Releasing also forgets the player, so Reserve is needed
 * before each showing that shall have one owner.
 */
using Costumes;
using KZ.Core;
using KZ.Data;
using KZ.Input;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.UI.Menu;
using KZ.UI.Widgets;

namespace KZ.Content;

/// <summary>
/// The page "Costumes": a bruiser on a turntable, and beside it the list or the editor. Only the player who opened the page controls it.
/// </summary>
public sealed class CostumesPage : BaseMenuScreen
{
    const float PanelWidth = 780, Margin = 28, DegreesPerWidth = 900;

    internal CostumeCustomization Editor = null!;
    internal UserCostumeUISaveLoad Saved = null!;
    internal Turntable Table = null!;

    /// <summary>The sign above the model.</summary>
    internal LocalisedText Sign = null!;

    internal CostumeListScreen List = null!;
    internal CostumeEditorScreen Editing = null!;
    internal MenuController Inner = null!;

    BruiserMenuSpawner models = null!;
    MenuNotification notices = null!;
    SaveWatch saves = null!;
    Image noticePlate = null!;
    /// <summary>
    /// The index of the player in control, or -1 while the input is not limited to one.
    /// </summary>
    int owner = -1;

    /// <summary>
    /// A store with more costumes than the limit counts as full too.
    /// </summary>
    internal bool StoreIsFull => SaveLoad.I!.CostumeSaveLoad.Count >= Saved.GetMaxSaves();

    public static CostumesPage Build(MenuController menu, BruiserMenuSpawner turntable)
    {
        var page = MenuKit.Page<CostumesPage>(menu, "Costumes");
        page._selectOnEnable = false;
        page.models = turntable;
        page.Table = turntable.Get<Turntable>()!;
        page.Editor = page.GameObject.Add<CostumeCustomization>();
        page.Saved = page.GameObject.Add<UserCostumeUISaveLoad>();

        // The space beside the panel: it begins at 28 + 780 + 20 = 828 and ends 20 before the
        // right edge.
        var stage = RectArea.Create("Stage", page.Transform).Stretch(left: Margin + PanelWidth + 20, right: 20);
        // Can't be seen; it is there to give the pointer something to drag.
        stage.GameObject.Add<Image>().Colour = Colour.White.WithAlpha(0);
        // The turn depends on the share of the screen's width and not on pixels: a quarter of the
        // width gives 225 degrees at each resolution.
        EventTrigger.On(stage.GameObject)
            .Add(EventKind.Drag, e => page.Table.TurnBy(-((PointerEvent)e).Delta.X / ScreenArea.Size.X * DegreesPerWidth));
        page.Sign = MenuKit.Text(Across("Sign", 1, -24), "", 80).Fitted();
        page.Sign.Outline = new GraphicOutline(HouseStyle.Ink, new Vector2(6));
        page.Sign.Area!.Stretch();
        page.noticePlate = MenuKit.AddPlate(Across("Notice", 0, 16), "Plate", "well", HouseStyle.Well.WithAlpha(0.92f), 0);
        var line = MenuKit.Label(page.noticePlate.Transform, "", HouseStyle.TextSize, Align.Centre).Fitted();
        line.Area!.Stretch(24, 6, 24, 6);
        line.GameObject.SetActive(false);
        page.notices = page.GameObject.Add<MenuNotification>(notices => notices.NotificationText = line);
        // Ended reports the outcome of writing the file, so a failure is announced as well as a
        // success.
        page.saves = page.GameObject.Add<SaveWatch>(saves => saves.Ended = well => page.Say(well ? "COSTUMES_SAVED" : "SETTINGS_NOT_SAVED", bad: !well));

        page.Inner = MenuKit.Area("Inner menu", page.Transform).GameObject.Add<MenuController>(static inner => inner._startOnDefault = false);
        page.List = CostumeListScreen.Build(page, menu.PopScreen);
        page.Editing = CostumeEditorScreen.Build(page);
        return page;

        RectArea Across(string name, float edge, float inset)
        {
            // An edge of 1 is the top of the stage and 0 the bottom. Pin sets a single anchor
            // point; the next line spreads the anchors over the whole width, and so the -20 comes
            // to mean 20 narrower than the stage.
            var area = RectArea.Create(name, stage).Pin(new(0.5f, edge), new(0.5f, edge), new(0, inset), new(-20, 110));
            (area.AnchorMin, area.AnchorMax) = (new Vector2(0, edge), new Vector2(1, edge));
            return area;
        }
    }

    /// <summary>Makes the panel on the left.</summary>
    internal static RectArea Panel(Transform parent, float spacing)
    {
        var area = MenuKit.Panel(parent, "Panel", PanelWidth, spacing).Pin(new(0, 0.5f), new(0, 0.5f), new(Margin, 0), new(PanelWidth, 0));
        area.Get<Column>()!.Padding = new Padding(34, 34, 30, 36);
        area.GameObject.Add<ControlGroup>();
        return area;
    }

    /// <summary>Makes a page that replaces the list or the editor without a transition.</summary>
    internal T InnerPage<T>(string name) where T : BaseMenuScreen, new()
    {
        var inner = MenuKit.Page<T>(Inner, name, back: false);
        inner.alwaysShow = true;
        inner.Area!.Stretch();
        return inner;
    }

    /// <summary>Shows the text of a key below the model for some seconds.</summary>
    internal void Say(string key, bool bad = false) =>
        notices.OverrideNotification(StringLoader.LoadString(key) ?? key, bad ? 5 : 3, bad ? HouseStyle.Selected : default);

    /// <summary>Announces that a costume is saved, once its file is written.</summary>
    internal void SayWhenSaved() => saves.Waiting = true;

    /// <summary>Gives a player sole control of the page, for the next time that it is shown.</summary>
    public void Reserve(int player) => owner = player;

    public override void OnFocusGained(MenuController controller, bool lastSelect)
    {
        base.OnFocusGained(controller, lastSelect);
        // A save from an earlier visit that is still awaited is not announced any more.
        saves.Waiting = false;
        // Without an owner the first point is used, and an owner beyond the last point gets the
        // last one. There must be at least one point, as Math.Clamp throws if its upper limit is
        // below the lower.
        PlaceModel(Math.Clamp(owner, 0, models.TotalPoints - 1));
        // Without an owner the input stays as it is.
        if (owner >= 0) KZUIInputHandler.Current.Live()?.AllowedInputPlayerID = [owner];
        Inner.ChangeActiveScreen([List]);
        PersistantButtonController.Current.Live()?.ShowButton(InputMapActions.Rotate_Bruiser);
    }

    public override void OnFocusLost()
    {
        Inner.ClearScreens();
        PersistantButtonController.Current.Live()?.HideButton(InputMapActions.Rotate_Bruiser);
        Release();
        base.OnFocusLost();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // The plate has no timer of its own: it is seen just as long as the object of the notice's
        // text is active.
        noticePlate.Enabled = notices.NotificationText.GameObject.ActiveSelf;
        // If the owner's device is gone, such as a gamepad with an empty battery, everybody may control the page.
        if (owner >= 0 && !HoldsDevice(owner)) Release();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // The model comes from the spawner and is made anew by PlaceModel when the page gains the
        // focus, so it need not outlast the page's showing.
        Editor.actorInstance.Live()?.GameObject.Destroy();
    }

    protected override void OnDestroyed()
    {
        // If the page is destroyed while a player holds it, the limit on the input would otherwise
        // outlive it.
        if (owner >= 0) Release();
        base.OnDestroyed();
    }

    /// <summary>
    /// One present device is enough, so a player with a keyboard and a lost gamepad keeps control.
    /// A player without a user, or with no devices, holds none.
    /// </summary>
    static bool HoldsDevice(int player)
    {
        if (!EngineInputSystemManager.Instance.TryGetUser(player, out var user)) return false;
        for (var i = 0; i < user.Devices.Count; i++)
            if (user.Devices[i].Present) return true;
        return false;
    }

    /// <summary>
    /// May be called more than once. Setting the owner to -1 also stops OnFrame from asking for the
    /// device again.
    /// </summary>
    void Release()
    {
        owner = -1;
        KZUIInputHandler.Current.Live()?.ResetActivePlayersToDefault();
    }

    void PlaceModel(int player)
    {
        // The former model goes first, or else two would stand on the turntable.
        Editor.actorInstance.Live()?.GameObject.Destroy();
        Table.TurnTo(0);
        // The model must look ahead: if it followed the camera, it would wring its neck on the turntable.
        GlobalCamera.Current.Live()?.DisableTargetOverride();
        var model = Table.Rider = Editor.actorInstance = models.GetActor(player);
        GlobalCamera.Current.Live()?.EnableTargetOverride();
        // There may be no model for this player. The override is on again by now, so nothing stays
        // switched off when the method ends here.
        if (model == null) return;

        var chosen = LobbyManager.Instance.Live()?.LocalBruisers.GetPlayerInfo(player);
        // A saved colour wins; otherwise the player's index picks one, so player 2 gets colour 2.
        var colours = ColorCacheHandler.GetColourAtIndex(chosen is { HasSavedColour: true } ? chosen.ColourIndex : player);
        model.primaryColor = colours.PlayerColour;
        model.CostumeColor = colours.CostumeColour;
        model.DrawBruiser = true;
        // Forces don't move kinematic bodies, so physics can't push the feet from their place.
        model.bodyHandeler.LeftFoot.PartRigidbody!.Kinematic = model.bodyHandeler.RightFoot.PartRigidbody!.Kinematic = true;
    }
}
