namespace KZ.Show;

/// <summary>Eight fake pads that play by themselves: all move, the second and fifth hop, the third spins, the last loses its cable.</summary>
sealed class InputFakePlayers : Component
{
    readonly List<Gamepad> pads = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < 8; i++) pads.Add(InputDevices.Plug(new Gamepad { Description = new DeviceDescription { Product = $"Fake pad {i}" } }));
    }

    protected override void OnFrame()
    {
        var time = (float)Clock.Now - 0.3f;
        if (time < 0) return;
        if (time > 1.4f) InputDevices.Pull(pads[7]);
        for (var i = 0; i < pads.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.8f + time * (i % 2 == 0 ? 2.6f : -2.6f));
            var state = new GamepadState { LeftStick = new Vector2(cos, sin) * (time < 0.1f ? 1 : 0.35f + 0.08f * i) };
            var hops = i is 1 or 4 && time % 1.05f > 0.85f;
            var taps = i == 2 && (time % 0.9f) is > 0.4f and < 0.5f or > 0.6f and < 0.7f;
            pads[i].Queue(state.With(GamepadButton.South, hops || (i == 2 && taps)));
        }
    }
}
