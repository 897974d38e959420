/*
 * Builds one pit of the chute in the constructor, and then runs it from timestamps that are
 * compared with Clock.Now. A hand on the button fires a cue for the knob and calls Open, whose own
 * cue leads to Warn and then Drop; these two pass the order on to both hatches. Lamp and shadow
 * don't ask the hatches for their state. They read blinksUntil, so whatever moves the hatches has
 * to set it too.
 */
using KZ.Achievements;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using Skein.Pooling;
using Voriz;
using static KZ.Content.Dyes;
using static KZ.Game.KZChuteOleadas;
using Activator = KZ.MapFeatures.Activator;

namespace KZ.Content;

/// <summary>One pit of the chute: two hatches over the press, a tube that drops dough on them, a button and a lamp in its colour.</summary>
sealed class Pit
{
    const float Middle = (FosoZMin + FosoZMax) / 2, PressTop = -1.5f, TubeTop = 8.8f, ButtonRest = 8;

    readonly Hatch[] hatches;
    readonly Cue opening;
    readonly Colour dye;
    readonly float x;
    /// <summary>
    /// Negative infinity makes the time since the last press infinite, so the knob stands out from
    /// the start. Zero would show it flat while the clock is below ButtonRest.
    /// </summary>
    double busyUntil, blinksUntil, pressedAt = double.NegativeInfinity;

    public Pit(Stage stage, int number, float x, Transform spawns)
    {
        this.x = x;
        dye = number switch { 0 => Butter, 1 => Coral, _ => Slate };
        var tin = Stuff.Tin.Dyed(Colour.Lerp(dye, White, 0.55f));
        hatches = stage.Mirror(side =>
        {
            // Each pit takes two numbers: pit 1 has 2 on the left and 3 on the right. The leaves
            // start 0.02 either side of x, so a slit of 0.04 stays between them.
            var hatch = stage.Hatch($"{HatchPrefix}{number * 2 + (side < 0 ? 0 : 1)}", (x + side * 0.02f, x + side * 1.88f),
                (Middle - 3.6f, Middle + 3.6f), AlturaTrampilla, side < 0 ? Edge.Left : Edge.Right, tin);
            // The hatch can't be grabbed: a bruiser who held on to it would be shut in below.
            hatch.Piece.Ungrabbable().Block("Lip", (-side * 0.935f, -side * 0.68f), 0.08f, 3.605f, Stuff.Tin.Dangerous()).Scenery();
            return hatch;
        });
        opening = stage.Warned(Warn, () => Drop(TiempoAbierta));

        Interval across = (x - MitadFoso, x + MitadFoso), along = (FosoZMin, FosoZMax);
        // The volume reaches from -2.5 to -1.5 and the drain's top is at -2.8, so whatever falls
        // passes the press before it lands on the drain.
        stage.KillVolume("Press", across, (PressTop - 1, PressTop), along, despawn: true).With<MeatPasteDespawn>();
        // Toys that the press can't knead come back down the tube.
        stage.Block("Drain", across, (-3.2f, -2.8f), along, Stuff.Rubber.Dyed(Ink)).Ungrabbable()
            .With<FirepitBoxRespawn>(drain => drain.respawnPoint = new(x, Dough.TubeMouth, Middle));

        var pool = Pools.Synced<MeatPaste>($"Dough {number}", 5, () => Dough.Clump(dye));
        pool.Transform.SetParent(spawns);
        Spawner = pool.Spawning(new(x, 8, Middle), 6, 12);

        Button(stage, x == 0 ? new(0, 3.3f, -2.5f) : new(MathF.Sign(x) * 2.9f, 3.3f, -3.3f));
        stage.VisualOnly(() =>
        {
            Lamp(stage);
            Tube(stage, pool);
            Rollers(stage);
            DoughMonster.Build(stage, new(x, PressTop - 0.05f, Middle), new(across.Length, along.Length), dye);
            stage.Group("Noodles", new(x, -0.35f, Chute.Front)).Add<Noodles>().Pit = new(new(x, -2, Middle), new(MitadFoso, 2.6f, 3.65f));
        });
    }

    public PoolSpawner Spawner { get; }

    /// <summary>
    /// Warns, and then opens the hatches for a moment. A remote client ignores the call. In waves only the enemies open them.
    /// </summary>
    public void Open()
    {
        if (Clock.Now < busyUntil || KZNetUtils.GetCurrentMode() == GameModeEnum.Waves) return;

        // Set before the cue fires, so that a second call is refused until warning and open time
        // have both passed. Direct calls of Warn or Drop don't touch it.
        busyUntil = Clock.Now + Stage.WarningSeconds + TiempoAbierta;
        opening.Fire();
    }

    public void Warn()
    {
        blinksUntil = Clock.Now + Stage.WarningSeconds + TiempoAbierta;
        MachineSounds.Play("kitchen-bell", new(x, 2, Middle), 0.4f, 1 + x / 40);
        foreach (var hatch in hatches) hatch.Warn();
    }

    /// <summary>
    /// Sets the lamp's time afresh, so it also blinks for a drop without a warning. After Warn the
    /// end stays the same: with, say, 2 seconds of warning and 3 open, Warn at 10 sets 15, and Drop
    /// at 12 sets 12 + 3.
    /// </summary>
    public void Drop(float seconds)
    {
        blinksUntil = Clock.Now + seconds;
        foreach (var hatch in hatches) hatch.Open(seconds);
    }

    void Button(Stage stage, Vector3 at)
    {
        var pressed = stage.Cue(() =>
        {
            pressedAt = Clock.Now;
            MachineSounds.Play("big-button", at);
        });
        var sensor = stage.Trigger("Button", (at.X - 0.3f, at.X + 0.3f), (at.Y - 0.35f, at.Y + 0.35f), (at.Z, at.Z + 0.15f));
        var button = sensor.Add<Activator>(made =>
        {
            made.ActivationType = AchievementTriggerType.OnSpecificBruiserPartEnter;
            made.TriggerEnterCollider = sensor.Object.Get<Collider>()!;
            made.ReTriggerDelay = ButtonRest;
        });
        button.ActorListenBodyParts = [BodyEnum.LeftHand, BodyEnum.RightHand];
        button.ActivationActions.Add(() =>
        {
            // Two hands can enter in one frame. Once the cue has stamped pressedAt with the
            // present time, this exact comparison drops the second press, which would repeat the
            // sound.
            if (Clock.Now == pressedAt) return;

            pressed.Fire();
            Open();
        });
        stage.VisualOnly(() =>
        {
            var frame = stage.Group("Button", at, new(90, 0, 0));
            frame.Cylinder("Collar", default, 0.5f, 0.08f, Stuff.Tin.Dangerous());
            // The knob stays pressed in for as long as a press has no effect.
            frame.Egg("Knob", new(0, 0.06f, 0), new(0.36f, 0.2f, 0.36f), Stuff.Plastic.Dyed(dye).Glowing(0.35f)).Animated((knob, _) =>
                knob.LocalScale = new(1, Clock.Now - pressedAt < ButtonRest ? 0.25f : 1, 1));
        });
    }

    /// <summary>Builds the lamp: a row of bulbs at each end of the pit.</summary>
    void Lamp(Stage stage)
    {
        var lamp = stage.Group("Lamp", new(x, 0, 0));
        var lit = lamp.Group("Lit");
        foreach (var (y, z) in ((float, float)[])[(2.22f, -1.3f), (1.02f, Chute.Front)])
        {
            lamp.Row(5, new(-1.4f, y, z), new(1.4f, y, z), (at, _) =>
            {
                lit.Ball("Glow", at, 0.17f, Stuff.Plastic.Dyed(new(1, 0.15f, 0.08f)).Glowing(2));
                return lamp.Ball("Bulb", at, 0.13f, Stuff.China.Dyed(dye));
            });
        }
        lit.Group("Light", new(0, 3, Middle)).Add<Light>(static light =>
        {
            light.Kind = LightKind.Point;
            light.Colour = new(1, 0.25f, 0.12f);
            light.Intensity = 5;
            light.Range = 6;
        });
        // Gives 3.5 flashes a second, each lit for 60 percent of its cycle: after 1 second the
        // remainder is 0.5 and the lamp is on, after 0.2 seconds it is 0.7 and off.
        lamp.Animated((_, seconds) => lit.Object.SetActive(Clock.Now < blinksUntil && seconds * 3.5f % 1 < 0.6f));
    }

    /// <summary>Builds the tube, and the shadow that grows under it while a clump slides down.</summary>
    void Tube(Stage stage, Pool pool)
    {
        var tube = stage.Group("Tube", new(x, 0, Middle));
        var paint = Stuff.Plastic.Dyed(dye);
        tube.Lathe("Glass", default, Stuff.Glass.Dyed(Sky.WithAlpha(0.12f)), new(0.72f, Dough.TubeMouth), new(0.72f, TubeTop));
        foreach (var y in (float[])[Dough.TubeMouth, TubeTop]) tube.Shape("Rim", new(0, y, 0), static () => MeshKit.Ring(0.74f, 0.09f, 24), paint);
        tube.Tube("Pipe", 0.66f, paint, new(0, TubeTop + 0.4f, 0), new(0, 11, -0.3f), new(0, 13.2f, -3), new(0, 13.5f, -9),
            new(-x * 0.5f, 12, -15), new(-x * 0.7f, 6, -18), new(-x * 0.7f, Chute.Bottom, -18.5f));
        tube.Shadowless();

        // The list is made once, so the pool must be filled by now. Inactive children count, since
        // clumps that wait in the pool may be switched off.
        var lumps = pool._Pool.ConvertAll(static clump => clump.GetInChildren<Body>(inactive: true)!.Transform);
        var size = 0f;
        var sliding = false;
        stage.Cylinder("Shadow", new(x, AlturaTrampilla + 0.015f, Middle), 0.8f, 0.01f, Stuff.Glass.Dyed(Plum.WithAlpha(0.5f))).Shadowless()
            .Animated((shadow, _) =>
            {
                var height = float.PositiveInfinity;
                foreach (var lump in lumps)
                    if (lump.Position is { Y: > 2.6f and < TubeTop } at && MathF.Abs(at.X - x) + MathF.Abs(at.Z - Middle) < 1) height = at.Y;
                // Here sliding still holds the last frame's answer, so this must run before the
                // next line. The plop sounds once, as a lump leaves the mouth; a lump that
                // vanishes gives infinity and no sound.
                if (sliding && height < Dough.TubeMouth) MachineSounds.Play("dough-plop", new(x, Dough.TubeMouth, Middle), 0.35f);
                sliding = height is >= Dough.TubeMouth and < TubeTop;
                // While a lump slides, the shadow needs a second to grow to full size; otherwise
                // it changes five times as fast and is gone in 0.2 seconds. It also shrinks while
                // the lamp's time runs, when the hatches are about to open or open.
                size = Maths.MoveTowards(size, height < TubeTop && Clock.Now > blinksUntil ? 1 : 0.001f, Clock.Delta * (sliding ? 1 : 5));
                shadow.LocalScale = new(size, 1, size);
            });
    }

    /// <summary>
    /// The sign of side turns the two drums in opposite directions. Each is 7.2 long and starts at
    /// -3.6, so it is centred on Middle and as long as the hatches.
    /// </summary>
    void Rollers(Stage stage) => stage.Mirror(side =>
    {
        var roller = stage.Group("Roller", new(x + side * 0.92f, PressTop - 0.55f, Middle));
        roller.Cylinder("Drum", new(0, -3.6f, 0), 0.85f, 7.2f, Stuff.Plastic.Dangerous().Glowing(0.35f)).Turned(90, 0, 0);
        roller.Shadowless().With<Turning>(turning => turning.Speed = new(0, 0, side * 140));
    });
}
