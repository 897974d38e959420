/*
 * Draws the sandbox's developer menu in immediate mode: a control is drawn by a call that also
 * returns its new value or whether it was clicked, so what persists between draws lives in fields.
 * DrawGui, subscribed to DeveloperGui.Drawing while the component lives, shows the status box and,
 * when MenuOpen is set, a window with one tab method per toolbar index. The tabs appear only once
 * start-up has set _ready, since they use the presets, colours and player that it fills in.
 * Costume and skin clicks go through Wear or WearSkin, which store the choice and call
 * ApplyPlayerLook; other controls write directly to the camera, the clock or the bots.
 */
using Costumes;
using KZ.Game;
using KZ.Game.Tool;
using KZ.Objetos;
using static KZ.Visual.KZMaterialesEspeciales;
using static Toybox.DeveloperGui;

namespace KZ.DebugTools;

// The status line, and the window with its tabs: costume, camera, bots, scene.
partial class KZDebugMap
{
    const int WindowId = 73001;
    const string Keys = "F2 IA · F3 quitar IA · F4 cámara libre · F5 zombi · R reaparecer";

    static readonly Colour Chosen = new(1, 0.92156863f, 0.015686275f);

    Rect _window = new(20, 20, 460, 600);
    Vector2 _scroll, _aiScroll;
    string _search = "", probed = "";
    FeatureTest? test;

    public int _tab;

    /// <summary>
    /// The skin colour doubles as the entry's identity: the costume tab highlights the entry whose
    /// Skin equals _pielEspecial, so two entries with the same Skin would both light up.
    /// </summary>
    static (string Caption, Colour Skin, Colour Suit)[] SpecialSkins =>
    [
        ("Oro", OroPiel, OroTraje), ("Diamante", DiamantePiel, DiamanteTraje), ("Galaxia", GalaxiaPiel, GalaxiaTraje),
        ("Slime", SlimePiel, SlimeTraje), ("Dibujo", DibujoPiel, DibujoTraje), ("Metálico", MetalicoPiel, MetalicoTraje),
        ("Esqueleto", EsqueletoPiel, EsqueletoTraje),
    ];

    /// <summary>
    /// The status box is drawn whether or not the menu is open, so start-up progress shows without
    /// pressing F1. It starts 330 from the right edge and is 320 wide, which leaves a margin of 10.
    /// </summary>
    void DrawGui()
    {
        Area(new Rect(Toybox.Window.Width - 330, 8, 320, 120), () => Box(() =>
        {
            Label($"DebugMap · {Status}{(_ready ? $" · IA: {_ai.Count}" : "")}");
            Label(Keys);
        }));
        // The returned rectangle is stored, so the window stays where it was dragged.
        if (MenuOpen) _window = DeveloperGui.Window(WindowId, "DebugMap (F1 para cerrar)", _window, DrawWindow);
    }

    void DrawWindow()
    {
        _tab = Toolbar(_tab, "Disfraz", "Cámara", "IA", "Escena");
        Gap(6);
        if (!_ready) Label(_status);
        else if (_tab == 0) DrawCostumeTab();
        else if (_tab == 1) DrawCameraTab();
        else if (_tab == 2) DrawAITab();
        else DrawSceneTab();
    }

    void DrawCostumeTab()
    {
        Row(() =>
        {
            Label("Buscar:", 50);
            _search = TextField(_search, _window.Size.X - 180);
            if (Button("Aleatorio", 80) && AnyPreset is { } any) Wear(any);
        });
        Label($"Disfraz actual: {_playerCostume?.Name ?? "-"}");
        // Clicking a preset only changes _playerCostume, not _presets, so the loop can go on after
        // Wear.
        _scroll = Scroll(_scroll, 300, () =>
        {
            foreach (var preset in _presets.Where(one => one.Name.Contains(_search, StringComparison.OrdinalIgnoreCase)))
                if (Button(preset.Name, -1, tint: preset == _playerCostume ? Chosen : null)) Wear(preset);
        });

        Label("Color:");
        Grid(_colours, 10, colour =>
        {
            // The swatch shows colour 0, which Dress puts on the skin; colour 1 goes to the
            // costume.
            if (!Button(colour == _playerColour ? "●" : "", 36, 24, colour.GetColor(0))) return;
            _playerColour = colour;
            // The special skin has to be dropped here, because Dress applies it after the palette
            // colour and would hide the new choice.
            WearSkin(null, default);
        });
        Label("Pieles especiales:");
        Grid(SpecialSkins, 4, special =>
        {
            if (Button(special.Caption, 100, tint: _pielEspecial == special.Skin ? Chosen : null)) WearSkin(special.Skin, special.Suit);
        });
        // The suit passed here doesn't matter: Dress reads _trajeEspecial only while _pielEspecial
        // is set.
        if (_pielEspecial is not null && Button("Quitar piel especial (volver al color elegido)")) WearSkin(null, default);
        Button("Ajustes del esqueleto (se editan en el Inspector)");
    }

    void DrawCameraTab()
    {
        if (debugCamera.Live() is not { } view)
        {
            Label("No hay KZDebugCamera asignada.");
            return;
        }
        view.follow = Toggle(view.follow, "Seguir al jugador (F4). En libre: clic derecho + WASD/QE");
        view.distance = Slider("Distancia", view.distance, KZDebugCamera.Nearest, KZDebugCamera.Furthest);
        view.pitch = Slider("Inclinación", view.pitch, KZDebugCamera.LowestPitch, KZDebugCamera.HighestPitch);
        // Brings the angle into the slider's range without changing the direction: -30 becomes -30
        // + 360 = 330, and 725 becomes 725 - 720 = 5.
        view.yaw = Slider("Giro", view.yaw - MathF.Floor(view.yaw / 360) * 360, 0, 360);
        view.targetOffset.Y = Slider("Altura del objetivo", view.targetOffset.Y, -2, 6);
        view.fieldOfView = Slider("Campo de visión", view.fieldOfView, 20, 110);
        view.smoothing = Slider("Suavizado", view.smoothing, 1, 30);
        view.flySpeed = Slider("Velocidad libre", view.flySpeed, 1, 60);
        Gap(6);
        Label("Clic derecho + ratón: girar. Rueda: acercar/alejar.");
        if (Button("Restablecer cámara")) view.ResetView();
    }

    void DrawAITab()
    {
        // The slider works in floats, so its value is rounded to a whole number of bots from 1 to
        // 10.
        aiPerClick = (int)MathF.Round(Slider("IA por clic", aiPerClick, 1, 10));
        Label("Disfraz de la IA:");
        // The toolbar's index is cast to the enum, so the captions must keep the order of
        // AICostume's members.
        _aiCostumeMode = (AICostume)Toolbar((int)_aiCostumeMode, "Aleatorio", "Como el jugador", "Elegido");
        if (_aiCostumeMode == AICostume.Chosen)
        {
            // While nothing has been chosen, SpawnAI falls back to a random preset in this mode.
            Label($"Elegido: {_aiCostume?.Name ?? "(usa la pestaña Disfraz y pulsa abajo)"}");
            // Keeps the costume worn at the moment of the click; later changes to the player's
            // costume don't alter it.
            if (Button("Usar el disfraz actual del jugador como elegido")) _aiCostume = _playerCostume;
        }
        Row(() =>
        {
            if (Button("Crear IA (F2)")) SpawnAI(aiPerClick);
            if (Button("Eliminar todas (F3)")) RemoveAllAI();
        });
        if (Button("Zombi de prueba: quieto, con barra de vida (F5)")) SpawnZombiPrueba();
        Label($"IA en escena: {_ai.Count}");
        // FindAll makes a new list, so a click on a row's button can remove an actor from _ai
        // during the loop. It also leaves out actors that are already gone.
        _aiScroll = Scroll(_aiScroll, 300, () => _ai.FindAll(static actor => actor != null).ForEach(actor => Row(() =>
        {
            Label($"{actor.GameObject.Id} · {actor.actorState}", 300);
            if (Button("Eliminar", 80)) RemoveAI(actor);
        })));
    }

    void DrawSceneTab()
    {
        // Writes only when the slider gives a different value. Otherwise merely showing this tab
        // would set the developer's override on each draw.
        if (Slider("Velocidad del tiempo", Clock.Scale, 0.05f, 2) is var scale && scale != Clock.Scale) TimeManager.DeveloperScale = scale;
        if (Button("Tiempo normal")) TimeManager.DeveloperScale = 1;
        respawnDelay = Slider("Reaparición (s)", respawnDelay, 0.5f, 10);
        // The test for night comes first, so the button isn't drawn at all once it is night.
        if (!KZNightMode.CurrentIsNight && Button("Probar modo noche (para volver al día, reinicia la escena)")) BringNight();
        if (Button("Reaparecer jugador (R)")) SpawnPlayer();
        Gap(6);
        Label($"Jugador: {(_player != null ? _player.actorState : "-")}");
        // The lower bound prevents a division by zero and caps the display at 10000. A frame of
        // 0.02 s gives 50.
        Label($"FPS: {1 / Math.Max(Clock.RealDelta, 0.0001f):F0}");

        Gap(6);
        Physics.Drawn = Toggle(Physics.Drawn, "Dibujar colisiones y gizmos");
        if (Button("Escudo para recoger")) LayShield();
        Row(() =>
        {
            if (Button("Medir salto parado")) ProbeJump(walking: false);
            if (Button("Medir salto andando")) ProbeJump(walking: true);
        });
        // Filled in later by the probe's Finished event, since a measurement takes many physics
        // steps.
        if (probed != "") Label(probed);
        DrawFeatureTests();
    }

    void DrawFeatureTests()
    {
        Gap(6);
        Label(test == null ? "Pruebas automáticas:" : $"{test.Prefix}{(test.Ended ? "Terminada" : "En curso")}: {test.Tally}");
        // The launch buttons are hidden while a test runs, so the menu can't start a second one
        // over it.
        if (test == null || test.Ended)
            Row(() =>
            {
                foreach (var (_, caption, launch) in FeatureTestRun.Tests)
                    if (Button($"Probar {caption}")) StartTest(launch);
            });
    }

    /// <summary>Clears the sandbox before a test, so that nothing left over can disturb it.</summary>
    void StartTest(Func<FeatureTest> launch)
    {
        RemoveAllAI();
        // Must come before SpawnPlayer, which dresses the new bruiser and would put the special
        // skin on it again.
        _pielEspecial = null;
        SpawnPlayer();
        // Works on a copy, so that a shield may leave Sueltos as it is destroyed without upsetting
        // the loop.
        foreach (var shield in KZEscudoCapitan.Sueltos.ToArray()) shield.GameObject.Destroy();
        // The previous test's object goes before the new test is launched, so the two don't
        // overlap.
        test.Live()?.GameObject.Destroy();
        test = launch();
    }

    /// <summary>
    /// Puts a label with the value beside the library's slider. The lambda assigns to the captured
    /// parameter, so this relies on Row running its content before it returns.
    /// </summary>
    static float Slider(string label, float value, float min, float max)
    {
        Row(() =>
        {
            Label($"{label}: {value:F1}", 190);
            value = DeveloperGui.Slider(value, min, max);
        });
        return value;
    }

    /// <summary>
    /// Splits the items into rows of at most the given width: seven skins in rows of four give one
    /// row of four and one of three.
    /// </summary>
    static void Grid<T>(IEnumerable<T> things, int across, Action<T> draw)
    {
        foreach (var row in things.Chunk(across)) Row(() => Array.ForEach(row, draw));
    }

    /// <summary>
    /// Leaves a special skin in place: Dress puts it back over the new costume.
    /// </summary>
    void Wear(CostumeSaveEntry costume)
    {
        _playerCostume = costume;
        ApplyPlayerLook();
    }

    void WearSkin(Colour? skin, Colour suit)
    {
        (_pielEspecial, _trajeEspecial) = (skin, suit);
        ApplyPlayerLook();
    }

    /// <summary>
    /// The floodlight is set in Add's initialiser, so that the component already has it when
    /// ForceNightNow is called.
    /// </summary>
    static void BringNight() => new GameObject("KZ Night Mode (DebugMap)").Add<KZNightMode>(static night => night.floodlights =
        [new(new(0, 12, -6), Vector3.Zero) { intensity = 60, range = 30, spotAngle = 90, shadows = true }]).ForceNightNow();

    /// <summary>
    /// Puts a shield 2.5 units ahead of the player's chest, along the way the chest faces. Does
    /// nothing without a live player or a chest.
    /// </summary>
    void LayShield()
    {
        if (_player.Live()?.bodyHandeler.Chest is not { } chest) return;
        BuiltIn.Get<Template>(KZEscudoCapitan.TemplateKey)!.Instantiate(chest.Position + chest.Forward * 2.5f, Quaternion.Identity);
    }

    void ProbeJump(bool walking)
    {
        // One probe at a time: a second would press the same inputs and spoil both measurements.
        // The probe removes itself at the end, after which another can be started.
        if (_player == null || _player.Get<KZJumpProbe>() != null) return;
        // The initialiser sets forward before the probe's OnStarted reads it to choose the step of
        // the jump.
        _player.GameObject.Add<KZJumpProbe>(probe => probe.forward = walking).Finished += line => probed = line;
    }
}
