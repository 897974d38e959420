/*
 * Feeds made-up device facts to the phone's quality code and checks the picture that results.
 * Facts reach it in two ways: a file, written by NameChip or WriteFacts, that takes effect at the
 * next Reboot, and StandInDevice.Facts, which changes the readings of a running game. Chip and
 * memory choose a preset, stored options may replace it, and heat lowers the result by up to two
 * steps in these tests. Heat is not noticed at once, so the tests wait up to 11 seconds for it.
 */
using KZ.App;
using KZ.Movil;
using static KZ.Movil.KZOpcionesGraficas;

namespace Tests.game.visuals.phone;

/// <summary>The picture quality on a phone depends on its chip, the player's options, and the heat.</summary>
public sealed class QualityTests() : GameTest(GameStart.WithoutMenu("-headless", "-mobile"))
{
    /// <summary>
    /// Render scale, frame cap, multisampling and shadow distance, in the order in which the tests
    /// below compare them.
    /// </summary>
    static (float, int, int, float) Picture =>
        (PictureSettings.RenderScale, Application.FrameCap, PictureSettings.Multisampling, PictureSettings.ShadowDistance);

    /// <summary>
    /// Memory can only lower what the chip earns: an Adreno 730 falls from high at 6144 to low at
    /// 4096 and to the lowest at 3000. A memory of 0 lowers nothing. An empty name, or a model
    /// number too long for an integer, gives the low preset.
    /// </summary>
    [Theory]
    [InlineData("Adreno (TM) 505", 8000, PresetPatata)]
    [InlineData("Adreno (TM) 610", 8000, PresetBajo)]
    [InlineData("Adreno (TM) 650", 8000, PresetMedio)]
    [InlineData("Adreno (TM) 730", 6144, PresetAlto)]
    [InlineData("Adreno (TM) 730", 4096, PresetBajo)]
    [InlineData("Adreno (TM) 730", 3000, PresetPatata)]
    [InlineData("Adreno (TM) 730", 0, PresetAlto)]
    [InlineData("Adreno 99999999999999", 8000, PresetBajo)]
    [InlineData("Mali-T880", 8000, PresetPatata)]
    [InlineData("Mali-G57 MC2", 8000, PresetBajo)]
    [InlineData("Mali-G78 MP14", 8000, PresetMedio)]
    [InlineData("Mali-G710", 8000, PresetAlto)]
    [InlineData("Immortalis-G715 (Mali)", 8000, PresetAlto)]
    [InlineData("Samsung Xclipse 920", 8000, PresetAlto)]
    [InlineData("PowerVR Rogue GE8320", 8000, PresetBajo)]
    [InlineData("", 8000, PresetBajo)]
    public void Chip_and_memory_choose_the_preset(string chip, int memory, int preset)
    {
        StandInDevice.Facts = new DeviceFacts { Chip = chip, Memory = memory };
        Assert.Equal(preset, KZCalidadMovil.Detectar());
    }

    [Fact]
    public void A_desktop_has_the_best_picture_and_a_named_chip_its_own()
    {
        Assert.Equal((PresetAuto, 1, 60), (KZCalidadMovil.Opciones!.preset, PictureSettings.RenderScale, Application.FrameCap));
        // The file alone changes nothing in the running game, so each new chip needs a reboot.
        NameChip("Adreno 505");
        Reboot();
        Assert.Equal((PresetAuto, 0.5f, 30), (KZCalidadMovil.Opciones!.preset, PictureSettings.RenderScale, Application.FrameCap));

        // Stored as automatic, the options follow the device.
        KZCalidadMovil.Opciones.Guardar();
        NameChip("Adreno 730");
        Reboot();
        Assert.Equal((PresetAuto, 0.8f, 60), (KZCalidadMovil.Opciones!.preset, PictureSettings.RenderScale, Application.FrameCap));
    }

    [Fact]
    public void Damaged_options_give_one_warning_and_the_defaults_and_wild_values_are_held_in_range()
    {
        NameChip("Adreno 650");
        // The JSON breaks off after "escala". Even the readable preset 4 must be dropped, in
        // favour of the automatic preset and the values that suit an Adreno 650.
        Preferences.Set(Clave, """{ "preset": 4, "escala": """);
        Reboot();
        Assert.Equal((PresetAuto, 0.7f, 2), (KZCalidadMovil.Opciones!.preset, KZCalidadMovil.Opciones.escala, KZCalidadMovil.Opciones.sombras));
        Assert.Null(Cargar());
        Assert.Contains("[Calidad] No se pudieron leer", Assert.Single(Complaints, static line => line.Contains("Calidad")));

        // Each value is repaired by itself. The unknown preset 99 becomes custom and the scale NaN
        // becomes the device's 0.7. The others go to the nearest limit: fps -5 to 30, shadows to
        // 3, msaa 64 to 4, textures -1 to 0, physics 9 to 2 and brightness to 0.5.
        Preferences.Set(Clave, """{ "preset": 99, "escala": "NaN", "fps": -5, "sombras": 2147483647, "msaa": 64, "texturas": -1, "fisica": 9, "brillo": "Infinity" }""");
        Reboot();
        var o = KZCalidadMovil.Opciones!;
        Assert.Equal((PresetPersonalizado, 0.7f, 30, 3, 4, 0, 2, 0.5f), (o.preset, o.escala, o.fps, o.sombras, o.msaa, o.texturas, o.fisica, o.brillo));
    }

    [Fact]
    public void Heat_lowers_the_picture_at_once_and_each_cool_minute_gives_a_step_back()
    {
        Assert.Equal((1, 60, 4, 30), Picture);
        StandInDevice.Facts = new DeviceFacts { ThermalStatus = 3 };
        Until(static () => KZCalidadMovil.BajadaTermica == 2, 11);
        // Two steps take the scale from 1 to 0.8 and halve both the frame cap and the shadow
        // distance.
        Assert.Equal((0.8f, 30, 1, 15), Picture);

        StandInDevice.Facts = new DeviceFacts();
        // The range holds the full cool minute and some delay until it is noticed.
        Assert.InRange(Until(static () => KZCalidadMovil.BajadaTermica < 2, 100), 60, 80);
        // One step is left: scale and shadows are halfway back and multisampling is restored, but
        // the frame cap stays at 30.
        Assert.Equal((0.9f, 30, 4, 22.5f), Picture);
        // Warmth in between begins the minute anew.
        Seconds(50);
        // Had the 50 cool seconds before this still counted, the last step would return about 10
        // seconds after the warmth instead of 60 or more.
        StandInDevice.Facts = new DeviceFacts { Headroom = 0.85f };
        Seconds(11);
        StandInDevice.Facts = new DeviceFacts();
        Assert.InRange(Until(static () => KZCalidadMovil.BajadaTermica < 1, 100), 60, 80);
        Assert.Equal((1, 60, 4, 30), Picture);
    }

    [Fact]
    public void The_command_lines_frame_cap_does_not_keep_a_hot_phone_from_slowing_down()
    {
        Reboot("-fpscap", "144");
        Assert.Equal(60, Application.FrameCap);
        // Sets the step directly, without waiting for a reading.
        KZCalidadMovil.PonerBajadaTermica(1);
        Assert.Equal(30, Application.FrameCap);
    }

    [Fact]
    public void The_counter_tells_the_size_of_the_picture_and_the_heat()
    {
        var options = KZCalidadMovil.Opciones!.Clonar();
        (options.mostrarFps, options.fps) = (true, 30);
        KZCalidadMovil.Aplicar(options, guardar: false);
        KZCalidadMovil.PonerBajadaTermica(2);
        // Frames of a fixed length make the rate exact. With a goal of 30, 28 and 15 frames a
        // second must appear in different colours.
        Frames(20, 1 / 28.0);
        Assert.Contains("#5CFF6A><b>28 FPS", Text());
        // The 80% is the render scale that two steps of heat leave.
        Assert.EndsWith("80%  <color=#FF9A3C>HOT 2</color></size>", Text());
        Frames(20, 1 / 15.0);
        Assert.Contains("#FF5A4A><b>15 FPS", Text());

        static string Text() => Find.First<KZContadorFps>()!.GameObject.GetInChildren<Label>()!.Text;
    }

    /// <summary>
    /// At level 33 a status of 2, a headroom of 0.95 or a battery at 43 each lower the picture.
    /// Level 29 ignores the headroom, and level 28 the status as well. There the battery counts
    /// sooner: 41 gives one step and 44 gives two. NaN readings give none, nor does the row with a
    /// status of 99.
    /// </summary>
    [Theory]
    [InlineData(33, 0, 0.5f, 42.9f, 0)]
    [InlineData(33, 0, 0.5f, 43f, 1)]
    [InlineData(33, 2, 0.5f, 30f, 1)]
    [InlineData(33, 0, 0.95f, 30f, 2)]
    [InlineData(29, 0, 0.95f, 30f, 0)]
    [InlineData(28, 6, 1f, 41f, 1)]
    [InlineData(28, 6, 1f, 44f, 2)]
    [InlineData(33, 0, float.NaN, float.NaN, 0)]
    [InlineData(33, 99, 1f, 99f, 0)]
    public void Each_reading_counts_as_far_as_the_system_has_it(int level, int status, float headroom, float battery, int step)
    {
        // The level is asked for once, at the start.
        WriteFacts($$"""{ "systemLevel": {{level}} }""");
        Reboot();
        StandInDevice.Facts = new DeviceFacts { ThermalStatus = status, Headroom = headroom, BatteryTemperature = battery };
        Seconds(11);
        Assert.Equal(step, KZCalidadMovil.BajadaTermica);
    }

    [Fact]
    public void Without_thermal_protection_heat_changes_nothing()
    {
        var options = KZCalidadMovil.Opciones!.Clonar();
        options.termica = false;
        KZCalidadMovil.Aplicar(options, guardar: false);
        // A status of 3 already costs two steps elsewhere, so 4 would show if the protection were
        // still on.
        StandInDevice.Facts = new DeviceFacts { ThermalStatus = 4 };
        Seconds(11);
        Assert.Equal((0, 1), (KZCalidadMovil.BajadaTermica, PictureSettings.RenderScale));
    }

    [Fact]
    public void Resetting_the_settings_gives_the_choice_back_to_the_device_for_good()
    {
        NameChip("Adreno 650");
        Reboot();
        var options = KZCalidadMovil.Opciones!.Clonar();
        // Stores the lowest preset first, so that the reset has a saved choice to undo.
        options.PonerPreset(PresetPatata, KZCalidadMovil.PresetDispositivo);
        KZCalidadMovil.Aplicar(options, guardar: true);
        GraphicsManager.Instance!.ResetSettings(save: true);
        Assert.Equal((PresetAuto, 0.7f), (KZCalidadMovil.Opciones!.preset, PictureSettings.RenderScale));
        // Reads the stored options, not those in force. Otherwise the next start could bring the
        // old choice back.
        Assert.Equal(PresetAuto, Cargar()!.preset);
    }

    /// <summary>
    /// Memory of 8000 is enough for every preset, so the chip alone decides. With two dollar signs
    /// only doubled braces insert a value, and single ones stay part of the JSON.
    /// </summary>
    static void NameChip(string chip) => WriteFacts($$"""{ "chip": "{{chip}}", "memory": 8000 }""");

    /// <summary>
    /// Replaces the whole file, so facts written earlier are gone.
    /// </summary>
    static void WriteFacts(string text) => File.WriteAllText(Path.Combine(Application.UserFolder, StandInDevice.FileName), text);
}
