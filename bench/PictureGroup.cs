/*
 * Times and counts what it takes to draw a frame, in a small scene of its own or in a real match.
 * Start and StartMatch open an offscreen engine and let it run in, a method then measures through
 * Timed, MedianAllocated or PassCount, and closes the engine before the next one starts.
 * Comparisons run in turns within one scene and use ratios, so that they depend less on the
 * machine. Measured draws end with a wait for the graphics driver where time matters, as work that
 * is only queued would otherwise go unseen.
 */
using KZ.Content;
using KZ.Core;
using KZ.Movil;
using KZ.Show;

namespace Bench;

/// <summary>Measures the cost of a frame: the show scene against clearing the same picture, and a full match in steady motion.</summary>
public sealed class PictureGroup : Group
{
    const double Tick = 1 / 60.0;

    public override string Name => "picture";

    public override void Run()
    {
        Passes();
        Still();
        Match();
        Stuffs();
        Qualities();
        PhonePresets();
    }

    /// <summary>How often a match of eight writes each pixel, at the settings of a first start: a chip without memory of its own feels each time.</summary>
    void Passes()
    {
        foreach (var stage in new[] { Arena.Key, StreetsRemake.Key, Ring.Key, Trucks.Key })
        {
            StartMatch(stage, 8, 1920, 1080);
            // The first picture after StartMatch is drawn uncounted, so that one-off work of that
            // frame stays out of the count.
            Draw();
            var count = PassCount.Of(Draw);
            Figure($"{stage}, opaque samples for each pixel", count.Opaque, "samples", 1.2);
            Figure($"{stage}, steps that write the whole picture", count.Whole, "steps", 6);
            Engine.Close();
        }
    }

    void Still()
    {
        Start(1280, 720, new Diorama().Build);
        var gl = Gpu.Gl!;
        var clear = Timed(() =>
        {
            gl.ClearColor(0, 0, 0, 1);
            gl.Clear(Silk.NET.OpenGL.ClearBufferMask.ColorBufferBit | Silk.NET.OpenGL.ClearBufferMask.DepthBufferBit);
            // Finish waits until the driver has done the work; without it the time would cover
            // little more than queuing the commands.
            gl.Finish();
        }, runs: 400);
        var frame = Timed(() =>
        {
            Engine.Frame(Tick);
            gl.Finish();
        });
        Figure("show scene, 1280 x 720", frame.Least * 1000, "ms");
        Figure("show scene against a clear", frame.Least / clear.Least, "times", 300);
        // On a busy machine a clear slips in between the others' work, and a frame does not.
        Figure("the same in processor time", frame.Work / clear.Work, "times", 300);
        // A mesh counts once for each renderer that shows it, and a renderer without a live mesh
        // counts as 0.
        var triangles = Find.All<MeshRenderer>().Sum(static renderer => renderer.Mesh.Live()?.TriangleCount ?? 0)
            + Find.All<SkinnedRenderer>().Sum(static renderer => renderer.Mesh.Live()?.TriangleCount ?? 0);
        Figure("show scene, triangles", triangles, "triangles", 40000);
        Engine.Close();
    }

    /// <summary>Eight toys that move, 150 crates, sparks and a screen of text-like quads.</summary>
    void Match()
    {
        var toys = new List<Transform>();
        QuadBatch? text = null;
        Start(640, 360, () =>
        {
            Diorama.Stage();
            ShowScene.Sun(Colour.White);
            for (var i = 0; i < 8; i++)
            {
                var doll = new FigureDoll($"Toy {i}");
                ToyFigure.Dress(doll.Root);
                doll.Root.Transform.Position = new Vector3(i * 0.7f - 2.5f, 0, 0.5f);
                toys.Add(doll.Root.Transform);
            }
            var wood = Material.Lit(new Colour(0.8f, 0.6f, 0.4f));
            for (var i = 0; i < 150; i++)
            {
                var crate = new GameObject("Crate").Add<MeshRenderer>();
                crate.Mesh = CrateMesh;
                crate.SharedMaterial = wood;
                crate.ShadesGround = true;
                // Columns of 15, three rows deep, in layers of 45. Crate 50 is in column 5, row 50
                // / 15 % 3 = 0 and layer 1, so it stands at (-1, 0.5, 1.2). The fourth layer holds
                // only the last 15.
                crate.Transform.Position = new Vector3(i % 15 * 0.4f - 3, i / 45 * 0.35f + 0.15f, i / 15 % 3 * 0.4f + 1.2f);
            }
            var sparks = new GameObject("Sparks").Add<ParticleSystem>(static system =>
            {
                system.Rate = 200;
                system.Prewarm = true;
                system.SharedMaterial = ParticleMaterials.Glow;
            });
            sparks.Transform.Position = new Vector3(0, 1, -0.5f);
            text = new QuadBatch { Visible = true };
            // 60 quads to a line, each 8 wide on a grid of 10, fill 34 lines and end at y = 338,
            // inside the picture of 640 x 360.
            for (var i = 0; i < 2000; i++) text.Add(new Vector2(i % 60 * 10, i / 60 * 10), new Vector2(i % 60 * 10 + 8, i / 60 * 10 + 8),
                Colour.White);
        });
        var turn = 0f;
        // Turning the toys before each frame keeps the scene in motion, so nothing can be measured
        // that holds only for a still picture.
        void Frame()
        {
            turn += 0.05f;
            foreach (var toy in toys) toy.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn);
            Engine.Frame(Tick);
        }
        Figure("match, allocated in the median frame", MedianAllocated(Frame), "bytes", 0);
        // Four passes at the most: the sun's near and far map, the ground, the picture. The text is one call.
        var slots = Find.All<Renderer>().Sum(static renderer => renderer.SharedMaterials.Length);
        Figure("match, draw calls", DrawList.Calls, "calls", slots * 4 + 1);
        Figure("match, 640 x 360", Seconds(Frame) * 1000, "ms");
        Engine.Close();
    }

    /// <summary>The same picture of a match on the arena, in turns with its stuffs and with the plain lit shader in their place.</summary>
    void Stuffs()
    {
        StartOnArena();
        // Remembers the own shader of each material, so that Drawn can swap it and put it back.
        // Distinct is needed because renderers share materials, and ToDictionary throws on a key
        // that comes twice.
        var stuffs = Find.All<Renderer>().SelectMany(static renderer => renderer.SharedMaterials).Distinct()
            .Where(static material => material.Shader.Name.Contains("/Stuff/"))
            .ToDictionary(static material => material, static material => material.Shader);
        var dressed = double.MaxValue;
        var plain = double.MaxValue;
        var work = new double[2];
        for (var turn = 0; turn < 8; turn++)
        {
            dressed = Math.Min(dressed, Drawn(null));
            plain = Math.Min(plain, Drawn(Shader.Find("Toybox/Lit")));
        }
        Figure("arena, materials of stuffs", stuffs.Count, "materials");
        Figure("arena in stuffs, 1280 x 720", dressed * 1000, "ms");
        Figure("arena in stuffs against the plain lit shader", dressed / plain, "times", 1.5);
        // Where the processor draws, this holds on a busy machine too.
        Figure("the same in processor time", work[0] / work[1], "times", 1.5);
        Engine.Close();

        double Drawn(Shader? instead)
        {
            // Null restores the materials' own shaders. The swap acts on shared materials, so all
            // renderers that use them follow, and the Draw after it keeps the cost of the change
            // out of the time.
            foreach (var (material, own) in stuffs) material.Shader = instead != null ? instead : own;
            Draw();
            var time = Timed(Draw, 4);
            work[instead == null ? 0 : 1] += time.Work;
            return time.Least;
        }
    }

    void Qualities()
    {
        StartOnArena();
        double[] least = [double.MaxValue, double.MaxValue], work = [0, 0];
        for (var turn = 0; turn < 10; turn++)
        {
            // Even turns use preset 0 and odd ones preset 4, so index 0 of both arrays is the
            // lowest quality and index 1 the highest.
            KZ.Tour.Presets.Use(turn % 2 * 4);
            Draw();
            var before = Environment.CpuUsage.TotalTime;
            least[turn % 2] = Math.Min(least[turn % 2], Timed(Draw, 4).Least);
            work[turn % 2] += (Environment.CpuUsage.TotalTime - before).TotalSeconds;
        }
        Figure("arena at the lowest quality against the highest", least[0] / least[1], "times", 0.7);
        Figure("the same in processor time", work[0] / work[1], "times", 0.7);

        Window.Set(320, 180, false);
        for (var quality = 0; quality < 5; quality++)
        {
            KZ.Tour.Presets.Use(quality);
            Figure($"allocated in the median frame at quality {quality}", MedianAllocated(Draw), "bytes", 0);
        }
        // Ten changes go once through all pairs of five presets and two sizes, so whatever is made
        // on first use already exists in the base count. Both calls end in the same state, since 9
        // and 99 each give preset 4 and 384 x 216; a difference is therefore growth and not
        // another setting.
        var first = Change(10);
        Figure("graphics objects gained in a hundred changes of quality and size", Change(100) - first, "objects", 0);
        Engine.Close();

        static int Change(int times)
        {
            for (var i = 0; i < times; i++)
            {
                KZ.Tour.Presets.Use(i % 5);
                Window.Set(320 + i % 2 * 64, 180 + i % 2 * 36, false);
                Draw();
            }
            Draw();
            return Gpu.Count;
        }
    }

    void PhonePresets()
    {
        StartOnArena("-mobile");
        double[] least = [double.MaxValue, double.MaxValue], work = [0, 0];
        for (var turn = 0; turn < 10; turn++)
        {
            // Gives 0 on even turns and PresetUltra on odd ones, in the order in which least and
            // work are read below.
            Use(turn % 2 * KZOpcionesGraficas.PresetUltra);
            Draw();
            var time = Timed(Draw, 4);
            least[turn % 2] = Math.Min(least[turn % 2], time.Least);
            work[turn % 2] += time.Work;
        }
        Figure("arena at a phone's lowest preset", least[0] * 1000, "ms");
        Figure("the same against its highest", least[0] / least[1], "times", 0.5);
        Figure("the same in processor time", work[0] / work[1], "times", 0.5);
        for (var preset = 0; preset <= KZOpcionesGraficas.PresetUltra; preset += 2)
        {
            Use(preset);
            Figure($"allocated in the median frame at preset {preset}", MedianAllocated(Draw), "bytes", 0);
        }
        Engine.Close();

        static void Use(int preset)
        {
            // Changes what Clonar returns and hands it to Aplicar with guardar false, rather than
            // editing Opciones in place. Opciones must exist by then, so a match has to be
            // running.
            var options = KZCalidadMovil.Opciones!.Clonar();
            options.PonerPreset(preset, KZCalidadMovil.PresetDispositivo);
            KZCalidadMovil.Aplicar(options, guardar: false);
        }
    }

    static void StartOnArena(params string[] arguments) => StartMatch(Arena.Key, 2, 1280, 720, arguments);

    static void StartMatch(string stage, int players, int width, int height, params string[] arguments)
    {
        var match = new KZ.Show.Match();
        Engine.Start(match.Options([.. Arguments(arguments), "--stage", stage, "--players", $"{players}"]) with { Offscreen = true, Width = width, Height = height });
        // Has to follow Engine.Start and precede any PassCount.Of, which sees only draws that go
        // through the replaced functions.
        PassCount.Attach();
        Window.Paused = true;
        KZ.App.GameStart.StepUntil(() => match.Ready);
        // Eight more seconds of game time with the window paused, so that the measured picture
        // shows a match under way and not its first moment.
        for (var i = 0; i < 8 / Tick; i++) Engine.Frame(Tick);
        Window.Paused = false;
    }

    static void Draw()
    {
        // A step of 0 lets no game time pass, so repeated draws show the same moment and their
        // costs can be compared.
        Engine.Frame(0);
        Gpu.Gl!.Finish();
    }

    /// <summary>
    /// Shared by all 150 crates. An edge of 0.34 leaves slight gaps in the grid of 0.4 by 0.35.
    /// </summary>
    static readonly Mesh CrateMesh = MeshKit.Box(0.34f, 0.34f, 0.34f);

    static double MedianAllocated(Action call)
    {
        var bytes = new long[60];
        // The 20 calls below zero warm up and are not recorded. Of the 60 that count, index 30 is
        // taken after sorting, so the result is 0 once at least 31 frames allocate nothing on this
        // thread, even if others do.
        for (var i = -20; i < bytes.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            call();
            if (i >= 0) bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(bytes);
        return bytes[bytes.Length / 2];
    }

    /// <summary>The quickest of several runs, since a busy machine only slows them down, and their mean processor time.</summary>
    static (double Least, double Work) Timed(Action call, int runs = 40)
    {
        var least = double.MaxValue;
        // Processor time is that of the whole process with all its threads, so it also holds work
        // that call starts elsewhere, and may exceed the time on the clock.
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < runs; i++)
        {
            var start = System.Diagnostics.Stopwatch.GetTimestamp();
            call();
            least = Math.Min(least, System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalSeconds);
        }
        return (least, (Environment.CpuUsage.TotalTime - before).TotalSeconds / runs);
    }

    static void Start(int width, int height, Action build)
    {
        // The scene is registered under the name that FirstScene asks for, after the catalogue, so
        // build can use what Catalogue.Register provides. Five frames then pass before the caller
        // measures.
        Engine.Start(new EngineOptions
        {
            Offscreen = true,
            Width = width,
            Height = height,
            StaticResets = GameHooks.StaticResets,
            BeforeFirstScene = [Catalogue.Register, () => Scenes.Register("bench", build)],
            FirstScene = "bench",
        });
        for (var i = 0; i < 5; i++) Engine.Frame(Tick);
    }
}
