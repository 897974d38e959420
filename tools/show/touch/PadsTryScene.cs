/*
 * Plugs two made-up gamepads into a running match and opens the pads window, or opens the summon
 * panel instead, as "-page" says. Build only starts the coroutine Arrive, which waits until the
 * match is active, feeds the input and sets arrived last, so that Ready turns true once the wanted
 * picture stands.
 */
using KZ.Content;
using KZ.Core;
using KZ.Game;
using KZ.Movil;

namespace KZ.Show;

public sealed class PadsTryScene : GameScene
{
    bool arrived;

    public override string Name => "pads-try";
    public override string Stage => Arena.Key;
    public override bool Ready => arrived;
    public override string Shows => "-page pads|manual|summon";

    public override void Build() => Global.Instance.Run(Arrive());

    IEnumerator<Wait> Arrive()
    {
        if (Given("-language") is { } code) Languages.Selected = Languages.Find(code);
        // With "-notch 80" the safe area starts at 80 and is 80 narrower, so its right edge stays
        // at the screen's.
        if (Given("-notch") is { } notch) ScreenArea.SetSafe(new Rect(float.Parse(notch), 0, ScreenArea.Size.X - float.Parse(notch), ScreenArea.Size.Y));
        yield return Wait.Until(static () => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active);
        yield return 1f;
        if (Given("-page") == "summon")
        {
            Find.First<KZInvocadorMovil>()!.Abrir();
            InputDevices.Touchscreen?.Queue(new Finger(9, new Vector2(5)));
            yield return Wait.RealSeconds(1.4f);
            arrived = true;
            yield break;
        }
        var pads = new[] { "Wireless Controller", "Gamepad X-70" }.Select(static name => InputDevices.Plug(new Gamepad { DisplayName = name, Description = new DeviceDescription { Interface = "Radio", Product = name } })).ToArray();
        if (Given("-page") == "manual") KZVentanaMandos.AbrirManual();
        else KZVentanaMandos.Pedir(KZ.Input.EngineInputSystemManager.Instance, pads[0]);
        yield return Wait.RealSeconds(1);
        // Both buttons go into one state, so they count as held together; no later state releases
        // them.
        pads[1].Queue(default(GamepadState).With(GamepadButton.North).With(GamepadButton.LeftShoulder));
        yield return Wait.RealSeconds(0.2f);
        arrived = true;
    }
}
