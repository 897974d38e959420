/*
 * Runs a match with touch controls and arranges them by the command line. Options adds "-mobile"
 * and a user folder, Build sets the device and the language, and Launch may enter a second player
 * before the match starts. The component Steps does the rest once started: first the preset, then
 * the layout, then the page.
 */
using KZ.Content;
using KZ.Input;
using KZ.MobileControls;
using KZ.Movil;

namespace KZ.Show;

/// <summary>The touch controls over a match, on a phone with a notch.</summary>
public sealed class TouchScene : GameScene
{
    public override string Name => "touch";

    public override string Shows =>
        "the touch controls over a match: -stage KEY, -style 0|1, -simple, -solid, -language CODE, -notch, -preset 0..4, -page editor|graphics|pads|summon, in the editor -select ID and -tab 0|1|2";

    public override string Stage => Given("-stage") ?? "Arena";

    /// <summary>
    /// The user folder is created anew for each run, so nothing that an earlier run saved there
    /// carries over.
    /// </summary>
    public override EngineOptions Options(params string[] arguments) =>
        base.Options([.. arguments, "-mobile", "-userfolder", Directory.CreateTempSubdirectory("kz-touch").FullName]);

    public override void Build()
    {
        if (Application.Arguments.Contains("-notch")) StandInDevice.Facts = StandInDevice.Facts with { Insets = new(80, 80, 0, 36) };
        if (Given("-language") is { } code) Languages.Selected = Languages.Find(code);
        new GameObject("Steps").Add<Steps>();
    }

    protected override void Launch(string stage)
    {
        if (Given("-page") == "pads")
        {
            // There is a second player, who waits for a pad.
            var absent = new Joystick();
            // The joystick joins as the device of player 1 and leaves at once, and both players
            // enter before the base class launches the match.
            EngineInputSystemManager.Instance.AddDevice(absent, 1, clearOld: false);
            EngineInputSystemManager.Instance.RemoveDevice(absent);
            LocalGame.EnterMany(2);
        }
        base.Launch(stage);
    }

    /// <summary>Sets the controls up once they have.</summary>
    sealed class Steps : Component
    {
        protected override void OnStarted() => Run(Arrange());

        static IEnumerator<Wait> Arrange()
        {
            yield return Wait.NextFrame;
            if (Given("-preset") is { } preset)
            {
                // Works on a clone, and applies it without saving. A preset that is no whole
                // number makes int.Parse throw.
                var options = KZCalidadMovil.Opciones!.Clonar();
                options.PonerPreset(int.Parse(preset), KZCalidadMovil.PresetDispositivo);
                KZCalidadMovil.Aplicar(options, guardar: false);
            }
            var controls = MobileTouchControls.Instance!;
            // The layout starts from the controls as they are, so style and opacity stay as
            // captured unless an option sets them. The simplified flag is written in every run and
            // is false without "-simple".
            var layout = TouchControlsLayout.Capture(controls);
            if (Given("-style") is { } style) layout.style = int.Parse(style);
            if (Application.Arguments.Contains("-solid")) layout.globalOpacity = 1;
            layout.simplified = Application.Arguments.Contains("-simple");
            layout.ApplyTo(controls, showHidden: false);
            switch (Given("-page"))
            {
                case "editor":
                    TouchControlsLayoutEditor.Open();
                    var editor = Find.First<TouchControlsLayoutEditor>()!;
                    if (Given("-select") is { } id) editor.Select(TouchControlElement.Collect(controls).Find(element => element.Id == id));
                    if (Given("-tab") is { } tab) editor.CambiarPestana(int.Parse(tab));
                    break;
                case "graphics": KZPanelGraficosMovil.Abrir(); break;
                // PlugPad loops for ever, so a step placed after this wait would not run for this
                // page.
                case "pads": yield return Wait.For(PlugPad()); break;
                case "summon":
                    yield return Wait.Until(static () => KZInvocadorMovil.Disponible);
                    Find.First<KZInvocadorMovil>()!.Abrir();
                    break;
            }
        }

        // The pad opens the question how pads are used, and then walks in circles, so that one sees whom it moves.
        static IEnumerator<Wait> PlugPad()
        {
            const string name = "Wireless controller";
            var pad = InputDevices.Plug(new Gamepad { DisplayName = name, Description = new DeviceDescription { Interface = "Radio", Product = name } });
            pad.Queue(default(GamepadState).With(GamepadButton.South));
            yield return Wait.NextFrame;
            // The empty state lets go of the button one frame after the press, which makes it a
            // single tap.
            pad.Queue(default);
            while (true)
            {
                yield return Wait.NextFrame;
                // The sine goes up and the cosine right, so the stick keeps length 1 and takes
                // about 6.28 seconds for a round. At time 0 it points right.
                var (up, right) = MathF.SinCos((float)Clock.RealNow);
                // While the window is open no stick state is queued, so the circling starts after
                // the question is closed.
                if (!KZVentanaMandos.Abierta) pad.Queue(new GamepadState { LeftStick = new Vector2(right, up) });
            }
        }
    }
}
