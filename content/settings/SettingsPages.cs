/*
 * Creates the settings screens and ties their rows to the code that applies them. Build makes one
 * ApplyInfo that all pages share, then the pages behind the root, because the root's buttons need
 * them as targets. Picture, Sound and Developer each get a page and an options component from
 * SettingsScreen.Build, add rows in the order in which they appear, and store each row in a field
 * of that component. A changed row calls the component's update method, if it was given one.
 */
using KZ.Core.UI;
using KZ.Core.UI.Options;
using KZ.Movil;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Utils.Settings;
using static KZ.Content.Interface.FlatShapes;

namespace KZ.Content;

/// <summary>Builds the pages of the settings. The gate beside them is their preview.</summary>
static class SettingsPages
{
    /// <summary>All pages; the first leads to the others.</summary>
    public static BaseMenuScreen[] Build(MenuController menu)
    {
        // The bar starts disabled; a page enables it in OnFocusGained and adds its own options to
        // it.
        var bar = menu.GameObject.Add<ApplyInfo>(static bar => bar.Enabled = false);
        var (page, root) = SettingsScreen.Build<RootSettingsMenu>(menu, bar, "Settings", "MENU_SETTINGS");
        var picture = Picture(menu, bar);
        var sound = Sound(menu, bar);
        var (controls, buttons) = ControlsPages.Build(menu, bar);
        page.Opened.Add(ControlMaps.ShowDeviceInHand);
        // A phone has two more buttons for pages, and a development build one, so the rows must scroll.
        if (KZPlataforma.EsMovil || Application.DevelopmentBuild) page.Scrolling(552);
        // PageButton adds to page.Rows, which Scrolling replaces, so the call of Scrolling has to
        // come before this first row. A click goes through Leave, so unsaved changes are settled
        // before the next page is pushed.
        var pictureDoor = page.PageButton("SETTINGS_PICTURE", picture);
        pictureDoor.GameObject.Add<GraphicsOptionsButton>();
        pictureDoor.Name = "Graphics";
        page.PageButton("SETTINGS_SOUND", sound);
        page.PageButton("SETTINGS_CONTROLS", controls).Name = "Input";
        root._langOptRef = Language(page);
        root._pingOptRef = page.Choice("SETTINGS_PING", null, "SETTINGS_PING_NEVER", "SETTINGS_PING_POOR", "SETTINGS_PING_ALWAYS");
        // The empty callback means that flipping this switch does nothing by itself; the options
        // component only gets the row.
        root._spectatingOptRef = page.Switch("SETTINGS_SPECTATING", static _ => { });
        page.Button(page.Rows, "SETTINGS_RESET", () => AskFirst("SETTINGS_RESET", "SETTINGS_RESET_BODY", root.ResetSettings));
        if (!Application.DevelopmentBuild) return [page, picture, sound, controls, buttons];

        var developer = Developer(menu, bar);
        page.PageButton("SETTINGS_DEVELOPER", developer);
        return [page, picture, sound, controls, buttons, developer];
    }

    /// <summary>Asks before something that cannot be undone. "No" is selected, so that a hasty second press does no harm.</summary>
    public static void AskFirst(string title, string body, Action yes)
    {
        // The dialog must exist before it can be looked up for its "No" button. If the lookup
        // finds none, the selection stays as it is, but a missing UIDirector fails here.
        var dialogs = UIDirector.Current!;
        dialogs.CreateYesNoModal(title, body, "YES", "NO", yes);
        dialogs.GetCurrentModalOfType<ModalConfirmDeny>().Live()?.SelfDenyReference.Live()?.Select();
    }

    static MenuHandlerLanguage Language(SettingsScreen page)
    {
        var (row, value) = MenuKit.ValueRow<MenuHandlerLanguage>(page.Rows, "SETTINGS_LANGUAGE");
        // The row comes straight from the menu kit, so Fitted must set its height and register its
        // help, which Choice, Switch and Slider do for their own rows.
        page.Fitted(row, "SETTINGS_LANGUAGE").languageText = value;
        var title = row.Caption().Area!;
        // Makes room for the globe, which is 48 wide and centred at 56: it ends at 80, which
        // leaves 12 before the caption.
        title.OffsetMin = title.OffsetMin with { X = 92 };
        var globe = RectArea.Create("Globe", row.Transform).Pin(new(0, 0.5f), new(0.5f), new(56, 2), new(48)).GameObject.Add<Image>();
        globe.Texture = SharedAssets.GetOrAdd("Settings/Globe", Globe);
        // Otherwise the picture would catch clicks meant for the row below it.
        globe.TakesHits = false;
        row.Get<ControlLook>()!.Texts.Add(globe);
        return row;
    }

    static Texture Globe() => Paint("Globe", 96, 96, static at =>
    {
        // Stretching X by 2.2 turns a circle of radius 42 into an ellipse about 19 wide on either
        // side of the middle. The division turns the stretched distance back into roughly real
        // units: at (21.1, 0) it is 4.4 / 2.2 = 2. Without it the line would be too thin at the
        // sides.
        var meridians = MathF.Abs((at * new Vector2(2.2f, 1)).Length() - 42) / Mix(2.2f, 1.2f, MathF.Abs(at.Y) / 42);
        // The smallest distance wins, which unites the ellipse, two parallels at 15 above and
        // below the middle, and the rim of radius 42.
        var lines = Math.Min(Math.Min(meridians, MathF.Abs(MathF.Abs(at.Y) - 15)), MathF.Abs(at.Length() - 42));
        // Lines reach 3.5 to either side. The second term cuts everything off beyond radius 46, as
        // the parallels would otherwise run on to the picture's border; the rim ends at 45.5 and
        // stays whole.
        return Colour.White.WithAlpha(Edge(Math.Max(lines - 3.5f, at.Length() - 46)));
    });

    static SettingsScreen Picture(MenuController menu, ApplyInfo bar)
    {
        var (page, it) = SettingsScreen.Build<GraphicsApplicator>(menu, bar, "Picture", "SETTINGS_PICTURE");
        const string Off = "SETTINGS_OFF", Lowest = "SETTINGS_LOWEST", Low = "SETTINGS_LOW", Medium = "SETTINGS_MEDIUM", High = "SETTINGS_HIGH";
        // Must precede the rows, since it redirects Rows to the list inside the scrolling area.
        page.Scrolling(552);
        it.screenModeOptRef = page.Choice("SETTINGS_SCREEN", it.UpdateFullscreenSetting, "SETTINGS_SCREEN_WINDOW", "SETTINGS_SCREEN_FULL");
        it.resolutionOptRef = page.Choice("SETTINGS_RESOLUTION", it.UpdateResolutionSettings, Off);
        it.qualityOptRef = page.Choice("SETTINGS_QUALITY", it.UpdateQualitySetting,
            Lowest, Low, Medium, High, "SETTINGS_HIGHEST", "SETTINGS_CUSTOM");
        // The choice does not wrap round: on a slow machine one press too many would lead from the lowest preset to the highest.
        it.qualityOptRef.loop = false;
        it.textureQualityOptRef = page.Choice("SETTINGS_TEXTURES", it.UpdateSetting, Low, Medium, High);
        it.anisotropicFilteringOptRef = Switch("SETTINGS_ANISOTROPIC");
        it.postAntialiasingOptRef = page.Choice("SETTINGS_ANTIALIASING", it.UpdateSetting,
            Off, "SETTINGS_FAST", "SETTINGS_FINE", "SETTINGS_FINER", "SETTINGS_FINEST");
        it.vsyncOptRef = Switch("SETTINGS_VSYNC");
        // Only one word is given. The maximum and the step are set afterwards from the constants
        // of GraphicsSettings, so the range does not depend on a list of words.
        it.framerateCapOptRef = page.Choice("SETTINGS_CAP", it.UpdateSetting, "SETTINGS_CAP_NONE");
        (it.framerateCapOptRef.maximumValue, it.framerateCapOptRef.valueIncrement) = (GraphicsSettings.HighestCap, GraphicsSettings.LowestCap);
        it.shadowOptRef = page.Choice("SETTINGS_SHADOWS", it.UpdateSetting, Off, Lowest, Low, Medium, High);
        it.ambientOcclusionOptRef = Switch("SETTINGS_OCCLUSION");
        it.grainOptRef = Switch("SETTINGS_GRAIN");
        it.depthOfFieldOptRef = Switch("SETTINGS_DEPTH");
        it.bloomOptRef = Switch("SETTINGS_BLOOM");
        it.chromaticAbberationOptRef = Switch("SETTINGS_FRINGE");
        it.vignetteOptRef = Switch("SETTINGS_VIGNETTE");
        return page;

        // Drops the new value, because UpdateSetting takes no argument and serves many rows.
        BoolOptionHandler Switch(string key) => page.Switch(key, _ => it.UpdateSetting());
    }

    // No platform has voice chat, so its rows are left out.
    static SettingsScreen Sound(MenuController menu, ApplyInfo bar)
    {
        var (page, it) = SettingsScreen.Build<AudioApplicator>(menu, bar, "Sound", "SETTINGS_SOUND");
        // The volume sliders keep Slider's default range, 0 to 100 in steps of 5, and each has an
        // update method of its own.
        it.masterVolumeRef = page.Slider("SETTINGS_MASTER", it.UpdateMasterVolume);
        it.musicVolumeRef = page.Slider("SETTINGS_MUSIC", it.UpdateMusicVolume);
        it.interfaceVolumeRef = page.Slider("SETTINGS_MENUS", it.UpdateInterfaceVolume);
        it.charactersVolumeRef = page.Slider("SETTINGS_VOICES", it.UpdateCharactersVolume);
        it.physicsVolumeRef = page.Slider("SETTINGS_BUMPS", it.UpdatePhysicsVolume);
        it.ambienceVolumeRef = page.Slider("SETTINGS_AMBIENCE", it.UpdateAmbienceVolume);
        return page;
    }

    static SettingsScreen Developer(MenuController menu, ApplyInfo bar)
    {
        var (page, it) = SettingsScreen.Build<DebugApplicator>(menu, bar, "Developer", "SETTINGS_DEVELOPER");
        // Both iteration counts start at 1, so neither slider can ask for zero.
        it.actorSolverIterationsRef = page.Slider("SETTINGS_SOLVER", it.UpdateActorSolverIterations, 1, 30, 1);
        it.actorSolverVelocityIterationsRef = page.Slider("SETTINGS_RELAXATION", it.UpdateActorSolverVelocityIterations, 1, 30, 1);
        it.resetFPSCountersRef = page.Switch("SETTINGS_STATISTICS", it.UpdateResetFPSCounters);
        return page;
    }
}
