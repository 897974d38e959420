/*
 * Builds the oven around the end of the middle belt and keeps what changes on it during a match.
 * The constructor places the solid parts, the kill volume with its Gullet, the fire and the
 * chimney, then hands the looks to Draw through VisualOnly. The stage's events call Hoot,
 * ShakeChimney, ToppleChimney, Gasp and Inhale. Face and flames are not driven directly: the
 * methods set two deadlines, and the animations made in Draw compare them with Clock.Now as they
 * run.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Incinerator;

namespace KZ.Content;

/// <summary>The bakery's oven: a cardboard front that swallows what the belt brings, with a roof to fight on and a chimney.</summary>
sealed class Oven
{
    /// <summary>
    /// Incinerator lays its rims, draughts, flags and climb links by these, so a change here moves
    /// them too. The opening is Mouth high and reaches Incinerator.Middle to either side.
    /// </summary>
    public const float Half = 5.6f, Roof = 3, Rear = 8, Mouth = 2.2f;

    /// <summary>
    /// The bottom of the pit behind the mouth, three below the surface of the tray.
    /// </summary>
    const float Hearth = -3;

    readonly Piece[] chimney;
    /// <summary>
    /// Set in Draw, so they stay null where VisualOnly does not run it. Hence the null-conditional
    /// calls on them.
    /// </summary>
    ParticleSystem? sparks, breath;
    /// <summary>
    /// Deadlines on Clock.Now. At 0 the oven is calm; at positive infinity the flare or the stare
    /// does not end.
    /// </summary>
    double flaresUntil, staresUntil;

    public Oven(Stage stage)
    {
        var card = Stuff.Cardboard.Dyed(Butter);
        stage.Mirror(side => stage.Block("Oven side", (side * Middle, side * Half), (Table, Roof - 0.2f), (Back, Rear), card));
        stage.Block("Brow", Middle, (Mouth, Roof - 0.2f), (Back, Rear), card);
        stage.Block("Throat", Middle, (Table, Mouth), (Rear - 0.3f, Rear), Stuff.Cardboard.Dyed(Cherry.Toned(0.6f))).Ungrabbable();
        // The chin ends at -0.5, below the belt, and at a depth of 5.45. The belt runs on to 5.5,
        // so what it carries drops behind the chin.
        stage.Block("Chin", Middle, (Table, -0.5f), (Back, Back + 0.45f), card).Ungrabbable();
        stage.Floor("Oven roof", Half, (Back, Rear), Roof, Stuff.Cardboard.Dyed(Brick).Printed(Print.Checks(Coral, 0.5f).On(Faces.Top)), 0.2f);
        stage.Rod("Bar", new(-Middle, 1.7f, Back + 0.05f), new(Middle, 1.7f, Back + 0.05f), 0.07f, Stuff.Steel);

        // From the back of the chin to the front of the throat, 5.45 to 7.7. Kill volume and
        // hearth share it, so that the pit has no gap.
        Interval inside = (Back + 0.45f, Rear - 0.3f);
        // Made before Draw has run, but it reads the field sparks when it fires, so it finds the
        // system that Draw sets later.
        var gulp = stage.Cue(() =>
        {
            flaresUntil = Clock.Now + 0.7f;
            MachineSounds.Play("oven-gulp", new(0, 1, Back), 0.4f);
            sparks.Live()?.Emit(24);
        });
        // The volume ends at -1, so bruisers riding on the belt at height 0 do not touch it until
        // they drop. Gullet sits on the same object to receive its trigger entries.
        stage.KillVolume("Oven", Middle, (Hearth, -1), inside, despawn: true).With<IncineratorDespawn>().Add<Gullet>().Gulp = gulp;
        // The respawn point lies over the strip of tray between the middle belt (1.5) and the
        // lift's opening (3.2), clear of both.
        stage.Block("Hearth", Middle, (Hearth - 0.4f, Hearth), inside, card).With<FirepitBoxRespawn>(static hearth =>
            hearth.respawnPoint = new(2.35f, 1.5f, 2.2f));
        var fire = stage.Group("Fire", new(0, 1, Back + 0.5f));
        // Flames is in world coordinates, so it does not follow the group if that is moved.
        fire.Add<PaperFire>().Flames = new Bounds(new(0, 0.5f, Back + 1.5f), new(Middle, 1.4f, 1.2f));
        fire.LoopedSound("oven-loop", 0.2f, running: true);

        // The feet stand 2.1 / 3 = 0.7 apart and a duct is 0.69 high, so neighbours do not
        // overlap. Kinematic keeps the stack standing until ToppleChimney drops it.
        chimney = stage.Row(4, new(0, Roof, Back + 0.9f), new(0, Roof + 2.1f, Back + 0.9f), (foot, i) =>
            stage.Cylinder($"Duct {i + 1}", foot, 0.5f, 0.69f, Stuff.Tin.Dyed(i % 2 == 0 ? Teal : Cream)).Toy(18).Kinematic());
        stage.VisualOnly(() => Draw(stage));
    }

    /// <summary>
    /// Sets the stare anew for two seconds. After Gasp it would cut the endless stare short.
    /// </summary>
    public void Hoot()
    {
        staresUntil = Clock.Now + 2;
        MachineSounds.Play("belt-hooter", new(0, Roof, Back), 0.9f);
    }

    public void ShakeChimney() => Array.ForEach(chimney, static piece => piece.Rattle());

    public void ToppleChimney()
    {
        // The ducts are thrown only where there is authority; elsewhere the call does nothing.
        if (!Stage.HasAuthority) return;

        foreach (var (i, piece) in chimney.Index())
        {
            // The velocity points to the front, over the tray, and grows with height: the lowest
            // duct gets -3.6 in depth, the fourth -3.6 - 3 * 0.7 = -5.7. The sideways spin runs
            // from -1.5 to 1.5, so they tumble apart.
            piece.Drop();
            (piece.Body.Velocity, piece.Body.Spin) = (new(0, 3, -3.6f - i * 0.7f), new(-4, 0, i - 1.5f));
        }
    }

    public void Gasp()
    {
        staresUntil = flaresUntil = double.PositiveInfinity;
        MachineSounds.Play("oven-breath", new(0, 1, Back), 1);
        breath.Live()?.Play();
    }

    /// <summary>
    /// Sets the same lasting state as Gasp, without the sound, so the oven ends up right even where
    /// Gasp did not run.
    /// </summary>
    public void Inhale()
    {
        staresUntil = flaresUntil = double.PositiveInfinity;
        breath.Live()?.Play();
    }

    void Draw(Stage stage)
    {
        // Slightly before the cardboard, as surfaces in the same plane would flicker.
        const float front = Back - 0.02f;
        stage.Mirror(side =>
        {
            stage.Block("Lip", (side * Middle, side * (Middle + 0.26f)), (0, Mouth + 0.26f), (front - 0.02f, Back), Stuff.Plastic.Dangerous());
            stage.Extrusion("Cheek", new(side * 2.55f, 0.75f, front), Outline.Circle(0.42f), 0.02f, Stuff.Paper.Dyed(Rose));
            // Eases towards the wanted size by a share of what remains, about a sixth per frame at
            // 60 frames a second. The cap at 1 keeps a long frame from overshooting.
            var eye = stage.Group("Eye", new(side * 2.6f, 2.05f, front)).Animated((place, _) => place.LocalScale =
                Vector3.Lerp(place.LocalScale, new Vector3(Clock.Now < staresUntil ? 1.25f : 1), Math.Min(Clock.Delta * 10, 1)));
            eye.Extrusion("White", default, Outline.Circle(0.62f), 0.04f, Stuff.Paper.Glowing(0.5f));
            eye.Block("Brow", 0.62f, (0.48f, 0.66f), (-0.08f, 0), Stuff.Felt.Dyed(Walnut)).Turned(0, 0, side * 16);
            // The offset turns both pupils inwards, while the shared sine moves them the same way
            // at the same time.
            eye.Extrusion("Pupil", default, Outline.Circle(0.28f), 0.04f, Stuff.Plastic.Dyed(Ink)).Animated((pupil, seconds) =>
                pupil.LocalPosition = new(-side * 0.1f + 0.18f * MathF.Sin(seconds * 0.9f), -0.14f, -0.03f));
        });
        stage.Block("Lip", Middle, (Mouth, Mouth + 0.26f), (front - 0.02f, Back), Stuff.Plastic.Dangerous());
        stage.Row(5, new(-1.2f, Mouth, Back + 0.02f), new(1.2f, Mouth, Back + 0.02f), (at, _) =>
            stage.Extrusion("Tooth", at, [new(-0.26f, 0), new(0, -0.38f), new(0.26f, 0)], 0.03f, Stuff.Paper.Glowing(0.4f)));

        // The foot lies at height 0 and the tip at 1, so scaling the height stretches a flame
        // upwards from its foot.
        Vector2[] tongue = [new(-0.3f, 0), new(0.3f, 0), new(0.46f, 0.45f), new(0.2f, 0.75f), new(0.06f, 1), new(-0.14f, 0.72f), new(-0.42f, 0.48f)];
        for (var i = 0; i < 12; i++)
        {
            // Three rows of four, each deeper, taller and redder than the one before. Flame 6 is
            // in row 1, column 2: x = -1.1 + 2 * 0.72 = 0.34. The phase keeps neighbours from
            // swaying in step.
            var row = i / 4;
            var phase = i * 2.4f;
            var dye = row switch { 0 => new Colour(1, 0.8f, 0.25f), 1 => new(1, 0.5f, 0.12f), _ => new(0.9f, 0.25f, 0.1f) };
            stage.Extrusion("Flame", new(-1.1f + i % 4 * 0.72f + (row - 1) * 0.12f, -0.6f, Back + 0.7f + row * 0.45f), tongue, 0.02f,
                Stuff.Paper.Dyed(dye).Glowing(1.7f)).Shadowless().Animated((flame, seconds) =>
                {
                    var height = (1.4f + row * 0.5f) * (Clock.Now < flaresUntil ? 1.3f : 1) + 0.2f * MathF.Sin(seconds * 9 + phase);
                    (flame.LocalScale, flame.LocalRotation) = (new(1, height, 1), Maths.FromEuler(0, 0, 6 * MathF.Sin(seconds * 6 + phase)));
                });
        }

        var glow = stage.Group("Glow", new(0, 1.5f, Back - 1.1f));
        var light = glow.Add<Light>(static made =>
        {
            made.Kind = LightKind.Point;
            made.Colour = new(1, 0.55f, 0.2f);
            made.Range = 15;
        });
        // The product of two sines stays within 1 of the base and repeats less plainly than one
        // sine would.
        glow.Animated((_, seconds) => light.Intensity = (Clock.Now < flaresUntil ? 15 : 9) + MathF.Sin(seconds * 11) * MathF.Sin(seconds * 4.3f));
        sparks = stage.Group("Sparks", new(0, 0.6f, Back + 0.6f), new(-35, 180, 0)).Add<ParticleSystem>(static system =>
        {
            PaperFire.Scraps(system);
            system.Rate = 3;
            system.Shape = EmissionShape.Cone(35, 0.9f);
            system.Speed = (1.5f, 4);
            system.Lifetime = (0.6f, 1.2f);
        });
        // Starts at the front edge of the tray and waits for Gasp or Inhale. At 9 to 12 a second
        // for 0.9 seconds a streak covers about 8 to 11, roughly the way to the mouth.
        breath = stage.Group("Breath", new(0, 1.1f, -Back)).Add<ParticleSystem>(static system =>
        {
            system.PlayAtStart = false;
            system.Rate = 70;
            system.Shape = EmissionShape.Box(new(7, 2, 4));
            system.Speed = (9, 12);
            system.Lifetime = 0.9f;
            system.Size = 0.07f;
            system.TrailTime = 0.14f;
            system.Colour = Colour.White.WithAlpha(0.6f);
            system.SharedMaterial = ParticleMaterials.Dot;
        });
    }

    sealed class Gullet : Component
    {
        double next;

        public Cue Gulp { get; set; } = null!;

        protected override void OnTriggerEntered(Collider other)
        {
            // Entries within half a second of a gulp are dropped, so a body with several colliders
            // or a heap of parcels makes one gulp. Entries at 10.0, 10.2 and 10.6 fire at 10.0 and
            // 10.6.
            if (Clock.Now < next) return;

            next = Clock.Now + 0.5f;
            Gulp.Fire();
        }
    }
}
