/*
 * Opens the graphics panel of a game started as a phone and works it through its buttons and the
 * Escape key. The constructor pairs a keyboard and opens the panel, so each test begins with it on
 * screen. Press raises a button's click directly, while Escape goes through the keyboard. Results
 * are read from the options in force, the picture settings and, after a reboot, from what was
 * stored.
 */
using KZ.App;
using KZ.Movil;
using KZ.UI;
using Tests.game.ui;

namespace Tests.game.visuals.phone;

/// <summary>The panel with a phone's graphics options.</summary>
public sealed class GraphicsPanelTests : GameTest
{
    readonly Hands hands = new();

    public GraphicsPanelTests() : base(GameStart.WithoutMenu("-headless", "-mobile"))
    {
        Pair(hands.Keyboard);
        Open();
    }

    static KZPanelGraficosMovil? Panel => Find.First<KZPanelGraficosMovil>();
    static KZOpcionesGraficas Options => KZCalidadMovil.Opciones!;

    /// <summary>
    /// Runs twenty frames after opening, so the panel is there before its transform is handed out.
    /// </summary>
    static Transform Open()
    {
        KZPanelGraficosMovil.Abrir();
        Frames(20);
        return Panel!.Transform;
    }

    static List<Button> Buttons(string text) =>
        Panel!.GameObject.GetAllInChildren<Button>().FindAll(button => button.GameObject.Get<Label>()!.Text == text);

    /// <summary>Presses a button by its text, or the arrow beside a row's title.</summary>
    static void Press(string text, string? row = null)
    {
        // Arrows look alike in every row, so a row's arrow is found by place: right of the middle
        // of the title and less than 5 from its height. The leftmost match is pressed. If nothing
        // matches, the call fails on null.
        var title = row is null ? default : Middle(Panel!.GameObject.GetAllInChildren<Label>().Find(label => label.Text == row)!);
        Buttons(text).FindAll(button => row is null || Middle(button).X > title.X && MathF.Abs(Middle(button).Y - title.Y) < 5)
            .MinBy(static button => Middle(button).X)!.Clicked.Raise();
        Frames(1);

        static Vector2 Middle(Component thing) => Hands.OnScreen(thing).Centre;
    }

    /// <summary>
    /// The empty Queue lets go of the key, so that the next call counts as a new press.
    /// </summary>
    void Escape()
    {
        hands.Keyboard.Queue(Key.Escape);
        Frames(2);
        hands.Keyboard.Queue();
        Frames(2);
    }

    [Fact]
    public void Changes_show_at_once_and_only_saving_keeps_them()
    {
        // A copy, because the options in force change with each press.
        var before = Options.Clonar();
        Press("Potato");
        Assert.Equal((0, 0.5f), (Options.preset, PictureSettings.RenderScale));
        Press("<", row: "Resolution");
        Press(">", row: "Textures");
        Press(">", row: "Brightness");
        // One step down takes the preset's scale from 0.5 to 0.45, and such a change makes the
        // preset a custom one.
        Assert.Equal((KZOpcionesGraficas.PresetPersonalizado, 0.45f, 0, 0.1f), (Options.preset, Options.escala, Options.texturas, Options.brillo));
        Press("Cancel");
        Assert.True(Options.IgualQue(before));
        // The panel counts as closed at once, though its object may remain for up to twenty
        // frames.
        Assert.Equal((1, false), (PictureSettings.RenderScale, KZPanelGraficosMovil.EstaAbierto));
        Frames(20);
        Assert.Null(Panel);

        Open();
        // Options that no preset sets do not turn the preset into a custom one.
        Press(">", row: "Brightness");
        Assert.Equal((before.preset, 0.1f), (Options.preset, Options.brillo));
        Press("Potato");
        Press("Reset");
        Press("Save");
        Reboot();
        // Reset undoes Potato but leaves the brightness, so 0.1 is still there after the reboot.
        Assert.Equal((KZOpcionesGraficas.PresetAuto, 0.1f, 1), (Options.preset, Options.brillo, Options.escala));
    }

    [Fact]
    public void Escape_closes_only_the_window_on_top()
    {
        // A change of the graphics API asks first. Escape takes away only the question, and the
        // second attempt is accepted.
        Press(">", row: "Graphics API");
        Assert.Single(Buttons("Accept"));
        Escape();
        Assert.Empty(Buttons("Accept"));
        Press("<", row: "Graphics API");
        Press("Accept");
        Assert.Equal(KZApiGrafica.Api.Vulkan, KZApiGrafica.Seleccion);

        KZVentanaMandos.AbrirManual();
        Seconds(0.5);
        Escape();
        Assert.Equal((false, true), (KZVentanaMandos.Abierta, KZPanelGraficosMovil.EstaAbierto));
        Escape();
        // The first Escape closed the controls window and left the panel open. The second closes
        // the panel, and no window may remain.
        Assert.Equal((false, false), (KZPanelGraficosMovil.EstaAbierto, TopWindows.Any));
    }

    [Fact]
    public void A_choice_is_kept_also_where_its_file_was_damaged()
    {
        File.WriteAllText(Path.Combine(Application.UserFolder, "kz_graficos"), "{\"api\":");
        KZApiGrafica.Seleccion = KZApiGrafica.Api.Vulkan;
        // The file held JSON that was cut off. Vulkan reads back as 2, while the fallback 0 would
        // show that the choice was not written.
        Assert.Equal(2, KZApiGrafica.LeerEntero("api", 0));
    }

    [Fact]
    public void The_panel_can_be_read_and_tapped_in_every_language()
    {
        // The walk gets a function that builds a fresh panel: leftovers are destroyed, the same
        // custom options are applied without saving, and the panel opens again.
        var faults = new FingerWalk(static () =>
        {
            if (KZVentanaMandos.Abierta) Find.First<KZVentanaMandos>()!.GameObject.Destroy();
            Panel.Live()?.GameObject.Destroy();
            Frames(1);
            KZCalidadMovil.Aplicar(new() { preset = KZOpcionesGraficas.PresetPersonalizado, fps = 45, msaa = 2, texturas = 1, sombrasDinamicas = true }, guardar: false);
            return Open();
        }).Faults();
        // The message lists all faults, one to a line.
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
