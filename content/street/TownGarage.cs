/*
 * Builds one street garage: solid walls, a front shaped like a face, a roller door, and the
 * StreetZona that ties door and spawn points together. The constructor makes all of this, and
 * AddAlarm must follow once a director exists, because the lamp depends on the director's state.
 * Two values drive what moves afterwards. The door's Apertura turns the eyelids, opens the path
 * through the doorway and gates the door's sound, while the relayed Armed flag drives the lamp,
 * the floating letters and the snoring.
 */
using Audio;
using KZ.Online;
using KZ.Stages.Street;
using static KZ.Content.Dyes;
using static KZ.Content.StreetsRemake;

namespace KZ.Content;

/// <summary>A tin garage with a roller door, and the zone in which its wave is fought.</summary>
sealed class TownGarage
{
    /// <summary>
    /// Metres in the shed's own space, whose origin is on the pavement at z = Buildings. Front = -3
    /// therefore puts the face of the garage at world z 7.
    /// </summary>
    const float Half = 5, Height = 3.9f, DoorHalf = 2.5f, DoorHeight = 3, Slats = 10, Front = -3;

    readonly Stage stage;
    readonly Piece shed;

    public TownGarage(Stage stage, float x, string name)
    {
        this.stage = stage;
        shed = stage.Group("Garage", new(x, Kerb, Buildings)).Merged();
        // The sign of x picks the colours here and in Door. This runs before Zone is set, so the
        // eyelids look Zone up inside their animation and not while they are built.
        Walls(x < 0 ? Teal : x > 0 ? Slate : Brick);
        Zone = new GameObject("Zona " + name).Add<StreetZona>();
        // This position is in world space, unlike the spawn points below. A depth of 7 centred on
        // z 3.5 ends at 7, level with the garage's front.
        Zone.Transform.Position = new Vector3(x, 2, 3.5f);
        Zone.nombre = name;
        Zone.tamano = new Vector3(12, 4, 7);
        Zone.garaje = Door(x);
        // Shed coordinates: z -1.2 is world 8.8, behind the door at 7.2. The first pair stands
        // within the doorway's half width of 2.5, the second behind the piers.
        Zone.puntosAparicion = [Point(-1.3f, -1.2f), Point(1.3f, -1.2f), Point(-3.3f, -0.6f), Point(3.3f, -0.6f)];
        Zone.puntoLuchadorGrande = Point(0, 1);
        stage.VisualOnly(Workshop);
    }

    public StreetZona Zone { get; }

    /// <summary>Adds a blinking lamp and snoring, while a wave sleeps inside.</summary>
    public void AddAlarm(StreetRondasManager director)
    {
        // The post belongs to the stage and not to the shed, so the shed's point is converted
        // first. For the middle garage it comes to (0, 5.12, 7.2).
        var post = stage.Group("Alarm", shed.Transform.PointToWorld(new(0, Height + 1.1f, Front + 0.2f)));
        var alarm = post.Add<Alarm>();
        alarm.Director = director;
        alarm.Zone = Zone;
        alarm.Snoring = post.LoopedSound("garage-snores-loop", 0.8f);
        stage.VisualOnly(() =>
        {
            post.Cylinder("Socket", new(0, -0.5f, 0), 0.42f, 0.25f, Stuff.Steel);
            post.Ball("Glass", default, 0.4f, Stuff.Plastic.Dyed(Ochre.Toned(0.7f)));
            // Armed is read anew each frame. The light swells to radius 0.54, outside the glass of
            // 0.4, for 0.4 of every 0.7 seconds, and otherwise shrinks to 0.22 inside it.
            post.Ball("Light", default, 0.43f, Stuff.Plastic.Dyed(new(1, 0.36f, 0.02f)).Glowing(0.45f))
                .Animated((bulb, time) => bulb.LocalScale = new Vector3(alarm.Armed && time % 0.7f < 0.4f ? 1.25f : 0.5f));
            var letter = Print.Picture("Snore", static z =>
                z.Line([new(-0.5f, 0.6f), new(0.5f, 0.6f), new(-0.5f, -0.6f), new(0.5f, -0.6f)], 0.3f, Navy));
            // Three letters share one path, each a third of a cycle apart, so they rise one after
            // another.
            foreach (var phase in (float[])[0, 1 / 3f, 2 / 3f])
            {
                post.Block("Snore", 0.4f, 0.4f, 0.03f, Stuff.Paper.Glowing(1).Printed(letter)).Shadowless().Animated((z, time) =>
                {
                    // Runs from 0 to 1 in 2.4 seconds and starts again. At time 1.2 with phase 1/3
                    // it is 0.83.
                    var age = (time / 2.4f + phase) % 1;
                    z.LocalPosition = new Vector3(1.2f + age * 1.6f + MathF.Sin(age * 9) * 0.2f, age * 2.6f - 3.4f, -0.7f);
                    // The sine is near zero at both ends of the cycle, which hides the jump back
                    // to the start. The added 0.001 keeps the scale above zero, and alone it makes
                    // the letter vanish when the alarm is off.
                    z.LocalScale = new Vector3(alarm.Armed ? MathF.Sin(age * MathF.PI) + 0.001f : 0.001f);
                });
            }
        });
    }

    void Walls(Colour dye)
    {
        Stuff tin = Stuff.Tin.Dyed(Cream), lit = tin.Glowing(0.3f), trim = Stuff.Tin.Dyed(dye);
        // The side walls start 0.4 behind Front, where the piers end, and the back wall fits
        // between them, so the solid parts meet without overlapping.
        shed.Mirror(side => shed.Block("Wall", (side * (Half - 0.3f), side * Half), (0, Height), (Front + 0.4f, 3), lit));
        shed.Block("Wall", Half - 0.3f, (0, Height), (2.7f, 3), lit);

        // Front and roof share one group so that Fades covers both, while the walls stay outside
        // it. The roof's top at Height + 0.2 and its thickness of 0.2 rest it on the walls.
        var front = shed.Group("Front").Fades();
        front.Mirror(side => front.Block("Pier", (side * DoorHalf, side * Half), (0, DoorHeight), (Front, Front + 0.4f), tin));
        front.Block("Lintel", Half, (DoorHeight, Height + 0.6f), (Front, Front + 0.4f), trim);
        front.Floor("Roof", Half, (Front + 0.4f, 3), Height + 0.2f, trim.Printed(Print.Stripes(dye.Toned(0.85f), 0.4f).On(Faces.Top)),
            thick: 0.2f);
        stage.VisualOnly(() =>
        {
            var car = Print.Picture("Garage sign", static sign => sign
                .Box(new(0, -0.05f), new(1.1f, 0.6f), Navy, 0.12f).Box(new(-0.05f, 0.4f), new(0.6f, 0.7f), Navy, 0.15f)
                .Box(new(-0.05f, 0.42f), new(0.42f, 0.36f), Frost, 0.06f)
                .Oval(new(-0.3f, -0.42f), new(0.14f, 0.36f), Ink).Oval(new(0.3f, -0.42f), new(0.14f, 0.36f), Ink));
            front.Block("Sign", 1.4f, (DoorHeight + 0.2f, Height + 0.4f), (Front - 0.08f, Front),
                Stuff.Tin.Dyed(Butter).Printed(car.Stretched().On(Faces.Front)));
            front.Mirror(side =>
            {
                front.Block("Band", (side * DoorHalf, side * (Half + 0.02f)), (0, 0.8f), (Front - 0.04f, Front),
                    trim.Printed(Print.Checks(Cream, 0.4f)));
                front.Cylinder("Cheek", new(side * 3.75f, 1.85f, Front), 0.6f, 0.14f, trim).Turned(90, 0, 0);
                front.Cylinder("Blush", new(side * 3.75f, 1.83f, Front), 0.45f, 0.18f, Stuff.China.Dyed(Pink)).Turned(90, 0, 0);
                // Two teeth hang 0.42 below the lintel with a gap of 0.08 between them. They end
                // at Front + 0.1, ahead of the door's plane at Front + 0.2.
                front.Block("Tooth", (side * 0.04f, side * 0.56f), (DoorHeight - 0.42f, DoorHeight + 0.05f), (Front - 0.14f, Front + 0.1f),
                    Stuff.China);
            });
            Eyes(front, dye);
        });
    }

    /// <summary>Adds eyes above the door, which is the mouth of the face. While the door is shut, the eyes are too.</summary>
    void Eyes(Piece front, Colour dye)
    {
        // The eyes stand out so far that they don't show inside.
        const float apart = 2.9f, height = 3.8f, size = 0.66f, face = Front - 0.27f;
        front.Mirror(side =>
        {
            front.Ball("Eye", new(side * apart, height, face), size, Stuff.China);
            front.Egg("Pupil", new(side * (apart - 0.06f), height - 0.06f, face - size + 0.05f), new(0.28f, 0.3f, 0.08f),
                Stuff.China.Dyed(Ink));
        });
        // Both lids are one mesh whose pivot lies on the line through the eyes' centres, so a
        // single turn about x moves the pair. Apertura 0 gives -90 degrees, domes towards the
        // street; 0.5 gives -30; 1 gives 30, tipped back.
        front.Show("Eyelids", new(0, height, face), () =>
        {
            var lids = new StuffSet();
            var lid = Stuff.Plastic.Dyed(dye.Toned(1.15f));
            // A quarter circle in nine points, from the rim (0.72, 0) to the top (0, 0.72), which
            // the lathe spins into a half ball. Its radius clears the pupil, which reaches 0.69 at
            // most.
            Vector2[] dome =
            [
                .. Enumerable.Range(0, 9).Select(static i => MathF.SinCos(i * MathF.PI / 16))
                    .Select(static way => new Vector2(way.Cos, way.Sin) * (size + 0.06f)),
            ];
            // Nine points for i from -4 to 4, pushed out to 0.73 so that the inked line lies 0.01
            // above the lid.
            var lashes = Enumerable.Range(-4, 9)
                .Select(static i => Vector3.Normalize(new(i * 0.2f, 1, i * i * 0.03f - 0.45f)) * (size + 0.07f)).ToArray();
            foreach (var side in (float[])[-apart, apart])
            {
                var eye = new Vector3(side, 0, 0);
                lids.Add(lid, MeshKit.Lathe(dome), eye).Rod(lid.Dyed(Ink), 0.045f, [.. lashes.Select(at => eye + at)]);
            }
            return lids;
        }).Animated((lids, _) => lids.LocalEulerAngles = new Vector3(float.Lerp(-90, 30, Zone.garaje!.Apertura), 0, 0));
    }

    KZPuertaGaraje Door(float x)
    {
        // Stands 0.2 behind the face of the front, in world coordinates. Slat i fills a tenth of
        // the height: slat 0 from 0 to 0.3, slat 9 from 2.7 to 3.
        var door = stage.Group("Roller door", new(x, Kerb, Buildings + Front + 0.2f));
        for (var i = 0; i < Slats; i++)
        {
            door.Block("Slat", DoorHalf, (i * DoorHeight / Slats, (i + 1) * DoorHeight / Slats), 0.07f,
                Stuff.Tin.Dyed((x < 0 ? Apricot : x > 0 ? Butter : Frost).Toned(i % 2 == 0 ? 1 : 0.86f)))
                .Shadowless().Renderer();
        }
        var roller = door.Kinematic(synced: false).Ungrabbable().Add<KZPuertaGaraje>();
        // The doorway is a group of its own at the door's place, not a child of the door, so the
        // hole and the sound don't depend on the door's movement. The hole is 6 wide, half a metre
        // more than the opening on each side.
        var way = stage.Group("Doorway", door.Transform.Position);
        var hole = way.Add<NavHole>(static shut => shut.Size = new Vector3(2 * DoorHalf + 1, 2, 1));
        way.Add<Doorway>(made => (made.Door, made.Hole) = (roller, hole));
        return roller;
    }

    /// <summary>
    /// The half turn makes whoever appears here face -z, out to the street.
    /// </summary>
    Transform Point(float x, float z) => shed.Group("Punto", new(x, 0, z), new(0, 180, 0)).Transform;

    void Workshop()
    {
        // The top lies 0.012 above the pavement, so that the two surfaces don't coincide and
        // flicker.
        shed.Block("Concrete", Half - 0.3f, (-0.1f, 0.012f), (Front, 2.7f), Stuff.Tile.Dyed(Pebble));
        var tools = Print.Picture("Garage tools", static board =>
        {
            // The further left, the shorter the tool: its lower end is at -0.37 for x = -0.7 and
            // at -0.6 for x = 0.
            foreach (var x in (float[])[-0.7f, -0.35f, 0])
                board.Line([new(x, -0.6f - x / 3), new(x, 0.4f)], 0.07f, Silver).Oval(new(x, 0.5f), new(0.09f, 0.22f), Silver);
            board.Line([new(0.55f, -0.65f), new(0.55f, 0.4f)], 0.07f, Beech).Box(new(0.55f, 0.5f), new(0.4f, 0.35f), Silver, 0.04f);
        });
        shed.Block("Tool board", 1.6f, (1.1f, 2.5f), (2.64f, 2.7f), Stuff.Wood.Dyed(Pine).Printed(tools.Stretched().On(Faces.Front)));
        shed.Mirror(side => shed.Shape("Spare tyre", new(side * 2.9f, 1.7f, 2.68f),
            static () => MeshKit.Ring(0.45f, 0.2f), Stuff.Rubber.Dyed(Ink))
            .Turned(90, 0, 0));
    }

    /// <summary>Closes the doorway to paths until the door is high enough to walk under, and plays the sound of the door.</summary>
    sealed class Doorway : Component
    {
        /// <summary>
        /// Abierta as it was in the last step, kept to notice a change.
        /// </summary>
        bool open;

        public KZPuertaGaraje Door { get; set; } = null!;
        public NavHole Hole { get; set; } = null!;

        protected override void OnStep()
        {
            Hole.Enabled = Door.Apertura < 0.5f;
            // Sounds once per change of Abierta, and only while the door is part of the way. A
            // change seen at exactly 0 or 1 is stored without a sound.
            if (Door.Abierta != open && Door.Apertura is > 0 and < 1) MachineSounds.Play("roller-door", Transform.Position, 0.7f);
            open = Door.Abierta;
        }
    }

    /// <summary>Tells all machines whether the garage's zone is armed, which only the server's director knows.</summary>
    sealed class Alarm : Relayed
    {
        public StreetRondasManager Director { get; set; } = null!;
        public StreetZona Zone { get; set; } = null!;
        public SceneAudioClip Snoring { get; set; } = null!;
        /// <summary>
        /// Changes only through Set, so that the snoring stays in step with it.
        /// </summary>
        public bool Armed { get; private set; }

        /// <summary>
        /// One boolean is written, and LeerEstado must read exactly the same. Reading goes through
        /// Set, so a received change starts or stops the sound too.
        /// </summary>
        public override void EscribirEstado(BinaryWriter escritor) => escritor.Write(Armed);
        public override void LeerEstado(BinaryReader lector) => Set(lector.ReadBoolean());

        protected override void OnFrame()
        {
            // Only the machine with authority asks the director; the others keep what they last
            // received.
            if (Stage.HasAuthority) Set(Director.EstadoActual == StreetRondasManager.Estado.Armada && Director.ZonaActual == Zone);
        }

        void Set(bool armed)
        {
            // OnFrame calls this every frame, so without this test the snoring would be started
            // over and over.
            if (armed == Armed) return;
            // The single = is meant: it stores the new state and then tests it.
            if (Armed = armed) Snoring.Play();
            else Snoring.Stop();
        }
    }
}
