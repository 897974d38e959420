/*
 * Checks what the loading screen draws: backgrounds, tips, captions and the texts on them. Most
 * tests go through Show, which runs the display handler's three steps for a stage, and then read
 * the display zone below the loading transform. Some replace the tip through Poner to reach a
 * certain one, as a normal show chooses for itself. Complaints collects the warnings, and tests
 * that provoke one compare what was added.
 */
using KZ.App;
using KZ.Canal;
using KZ.Content;
using KZ.Core.Loading;
using static KZ.Core.Loading.KZPantallaCargaClasica;

namespace Tests.game.boot;

/// <summary>The pictures on the loading screen.</summary>
public class LoadingPicturesTests() : GameTest(GameStart.WithoutMenu() with { Offscreen = true, Width = 320, Height = 135 })
{
    static LoadScreenDisplayHandler Screen => LoadScreen.LoadingScreen!;
    static Transform Zone => Screen._loadingTransform!.Find(LoadScreenDisplayHandler.DisplayZone)!;

    // The stage must be set first, because the generated screen is chosen for it, and the image is
    // shown last. No frame passes in here, so callers that measure layout have to run frames
    // themselves.
    static void Show(string stage)
    {
        Screen.SetSceneLoading(stage);
        Screen.GenerateLoadingScreen();
        Screen.ShowImage();
    }

    // A row fails if a picture is missing or its width is wrong, since a null width also differs
    // from 1280 or 480. The failing rows are turned into commands, so the assertion message lists
    // what to run.
    [Fact]
    public void Every_row_has_its_pictures() => Assert.Empty(Artwork.Places
        .Where(static stage => Datos!.BuscarFondo(stage.Key).Live()?.Width != 1280 || Miniatura(stage.Key).Live()?.Width != 480)
        .Select(static stage => $"dotnet run --project tools/art -- --stage {stage.Key}"));

    // The first case mixes both kinds of slash, a folder, an extension and letter case, and still
    // ends as CHUTE. Blanks around the name are cut, and an empty path gives null, not an empty
    // key.
    [Theory]
    [InlineData(@"stages\old/Chutes.SCENE", "CHUTE")]
    [InlineData(" arena ", "ARENA")]
    [InlineData("", null)]
    public void A_scene_path_becomes_the_key_of_its_pictures(string path, string? key) => Assert.Equal(key, Clave(path));

    [Fact]
    public void A_missing_background_gives_one_warning_and_the_fallback_without_the_vignette()
    {
        // The picture is read by a delegate, so adding the row succeeds and the missing file is
        // noticed only when the stage is shown.
        Datos!.fondos = [.. Datos.fondos, new("Lost", new(static () => Artwork.Read(Artwork.Background("Lost"))))];
        var (background, before) = (Screen._backgroundImage!, Complaints.Count);
        Show("arena");
        // A good stage comes first to prove that the vignette was on, so its being off afterwards
        // is a change made by the fallback.
        Assert.Equal(("Arena", true), (background.Texture!.Name, Vineta(background, false)!.Enabled));
        Show("Lost");
        // The second show of the same stage must not warn again; Skip(before) leaves just the
        // complaints of this test for Assert.Single.
        Show("Lost");
        Assert.Equal(("pattern", false), (background.Texture!.Name, Vineta(background, false)!.Enabled));
        Assert.Contains("Lost.jpg", Assert.Single(Complaints.Skip(before)));
    }

    [Fact]
    public void Keys_of_a_missing_topic_give_one_warning()
    {
        Expect("There is no text for LOST_");
        string[] keys = ["Finished text", "LOST_ONE", "LOST_TWO"];
        // A text without a known key comes back unchanged. Select is lazy, so the lookups run
        // inside this assertion, before the complaints are read; both LOST_ keys share a topic,
        // and the one warning names the first.
        Assert.Equal(keys, keys.Select(static key => Languages.Text(key)));
        Assert.Contains("LOST_ONE", Assert.Single(Complaints, static line => line.Contains("lacks")));
    }

    [Fact]
    public void All_tips_and_the_controls_come_and_none_twice_running()
    {
        var seen = new List<string>();
        // Two hundred shows leave ample room for the seven pictures to come up, and the Zip below
        // compares each with its successor.
        for (var i = 0; i < 200; i++)
        {
            Show(Arena.Key);
            seen.Add(Zone.GetInChildren<Image>()!.Texture!.Name);
            // The controls picture is the one that comes without the main title.
            Assert.Equal(seen[^1] != "controls", Screen._mainTitle!.GameObject.ActiveSelf);
        }
        Assert.Equal(7, seen.Distinct().Count());
        Assert.DoesNotContain(seen.Zip(seen.Skip(1)), static pair => pair.First == pair.Second);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_caption_is_whole_and_on_the_screen_in_every_language(bool onPad)
    {
        Window.Paused = true;
        if (onPad) InputDevices.Plug(new Gamepad());
        Show(Arena.Key);
        foreach (var locale in Languages.Available)
            for (var tip = 0; tip < Consejos.Length; tip++)
            {
                Languages.Selected = locale;
                // The language must be set before the tip is placed, and the layout arranged
                // before the labels are measured, or cut text and drawn size would belong to the
                // former caption.
                Poner(Zone, tip, null, null);
                Frames(2);
                Canvases.Arrange();
                foreach (var caption in Zone.GetAllInChildren<Label>())
                {
                    // Brings the caption's place into the space of the loading transform, whose
                    // rectangle is tested below. With the zone at 10 and a scale of 2, a caption
                    // at 30 lies at 10 + 30 * 2 = 70.
                    var middle = Zone.LocalPosition + caption.Transform.LocalPosition * Zone.LocalScale;
                    Assert.True(!caption.IsCut && caption.DrawnSize >= 18, $"{locale.Code}: {caption.Text} at {caption.DrawnSize}");
                    Assert.True(Screen._loadingTransform!.Rect.Contains(new Vector2(middle.X, middle.Y)));
                }
            }
    }

    [Fact]
    public void Tips_name_the_pads_buttons_or_the_keys_as_they_are_bound()
    {
        Window.Paused = true;
        Pair(new Keyboard(), new Gamepad());
        Show(Arena.Key);
        // The device that was used last decides the wording, so this pad input, and later the key
        // A, switches the captions.
        InputDevices.Gamepads[0].Queue(new GamepadState().With(GamepadButton.South));
        Assert.Equal("Tap LB or RB to punch|Press X to kick|Tap B to headbutt", Captions(4));
        Assert.Equal("Hold bumpers to grab enemies, objects and surfaces", Captions(1).Split('|')[0]);

        InputDevices.Keyboard!.Queue(Key.A);
        Frames(2);
        var kick = InputDevices.Keyboard.User!.Actions!.FindAction("Player/Kick")!;
        // Overrides just the keyboard binding of the kick. The captions must follow it to [K] and
        // not name the default key.
        kick.Bindings[kick.FindBinding("Keyboard")].Override("<Keyboard>/k");
        Assert.Equal("Tap [,] or [.] to punch|Press [K] to kick|Tap [Left Ctrl] to headbutt", Captions(4));
        Assert.Equal("Hold [,] or [.] to grab enemies, objects and surfaces", Captions(1).Split('|')[0]);

        static string Captions(int tip)
        {
            // Queued input takes effect in a frame, so the frames come before the tip is built
            // anew from the current bindings.
            Frames(2);
            Poner(Zone, tip, null, null);
            return string.Join('|', Zone.GetAllInChildren<Label>().Select(static label => label.Text));
        }
    }

    // Stage B has no modes and stands between two that have some, so a wrong count in the flat
    // form would hand C's mode to the wrong stage. A's modes come back as CREW MELEE, though they
    // went in the other way round.
    [Fact]
    public void The_stored_form_gives_each_stage_its_own_modes_back()
    {
        var archive = new LoadingScreenArchive();
        foreach (var (stage, modes) in new[] { ("A", "MELEE CREW"), ("B", ""), ("C", "WAVES") })
            archive.mapUniqueBackgrounds[stage] =
                new() { modeSpecial = new(modes.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToDictionary(mode => mode, _ => new List<Texture>())) };
        archive.BeforeStoring();
        // The live modes are cleared after storing, so what the registered archive gives back can
        // come only from the stored data.
        foreach (var stage in archive.mapUniqueBackgrounds.Values) stage.modeSpecial.Clear();
        BuiltIn.Register("Stored", () => new LoadingScreenArchive { _derializedData = archive._derializedData });
        Assert.Equal(["CREW MELEE", "", "WAVES"],
            BuiltIn.Get<LoadingScreenArchive>("Stored")!.mapUniqueBackgrounds.Values.Select(static stage => string.Join(' ', stage.modeSpecial.Keys)));
    }

    [Fact]
    public void A_rectangle_follows_the_safe_part_of_the_screen()
    {
        var area = RectArea.Create("Safe").GameObject.Add<KZZonaSeguraCanal>().Area!;
        // The safe part begins at a quarter of the screen and is half as large, so it ends at 1/4
        // + 1/2 = 3/4; the anchors must be these fractions.
        ScreenArea.SetSafe(new Rect(ScreenArea.Size / 4, ScreenArea.Size / 2));
        Frames(2);
        Assert.Equal((new Vector2(0.25f), new Vector2(0.75f)), (area.AnchorMin, area.AnchorMax));
    }
}
