/*
 * Builds a stage with a grid of blocks, one for each row of the Scripts table, and lets the row
 * fit its script to the block. Launch registers the stage, whose recipe lays the floor, walks the
 * table and adds the visualizer. The helpers below the recipe prepare what a script needs besides
 * a block, such as a label, a body, a second object or an actor to find.
 */
using KZ.Content;
using KZ.CoreDebug;
using KZ.UI;
using KZ.UI.Widgets;
using Voriz;

namespace KZ.Show;

/// <summary>The developers' scene scripts, each on a block under its name and keys.</summary>
public sealed class ScriptsScene : GameScene
{
    const string Key = "Scripts";
    const int Columns = 6;

    /// <summary>
    /// The sign is both the block's name and the text before it. A new row needs no other change,
    /// as Recipe takes the size and the places from the table.
    /// </summary>
    static readonly (string Sign, Action<Piece> Fit)[] Scripts =
    [
        ("DeleteOnKeyPress\nCtrl 1", static block => block.Add<DeleteOnKeyPress>()),
        ("ToggleRenderer\nCtrl 1, Ctrl 2", static block => block.Add<ToggleRenderer>()),
        ("ToggleOnKeyPress\nTab", Swap),
        ("ToggleVisability\nAtRuntime", static block => block.Add<ToggleVisabilityAtRuntime>()),
        ("ShowTags\nF12", static block => block.With<ShowTags>().Object.Tag = "Can Climb"),
        ("TransitionTest\nEnter", static block => block.Scenery().Add<TransitionTest>(static it =>
        {
            // Starts at the lower end of the scale, so the first change is one of growth.
            it.startScale = 0.3f;
            it.endScale = 1.2f;
            it.currentScale = 0.3f;
            it.toggle = true;
            it.rotate = true;
        })),
        ("SetupSceneForVideo\ntouch it", Cameras),
        ("TakeGrab\nEnter", static block => Core.Global.Instance.Run(Sweeping(block))),
        ("TestFade", Fading),
        ("StressTest", static block => block.Add<StressTest>().fpsCounter = Readout(block, "")),
        ("FPS", static block => Readout(block, "").GameObject.Add<FPS>()),
        ("KZGizmos\n--gizmos 1", static block => block.Add<KZGizmos>().posOffset = Vector3.UnitY),
        ("DepthTest", static block => block.With<Camera>(static camera => camera.Enabled = false).Add<DepthTest>()),
        ("CameraHijacker\nafter 4 s", Hijacking),
        ("CharacterMovement\nW A S D", Steered),
    ];

    public override string Name => "scripts";
    public override string Shows => "the developers' scene scripts with their keys, inside the ring of CreateVisualizer";
    public override string Stage => Key;
    public override bool Ready => Actor.CachedActors.Count > 0;

    public override EngineOptions Options(params string[] arguments) => base.Options([.. arguments, "-dev"]);

    public override void Build() { }

    protected override void Launch(string stage)
    {
        // The stage has to be registered before the base launches it by its key.
        new StageRow(Key, Recipe) { LocalModes = Gamemodes.GameModeEnum.Libre }.Register();
        base.Launch(stage);
    }

    static void Recipe(Stage stage)
    {
        // The presence of the option decides, not its value.
        Physics.Drawn = Given("--gizmos") is not null;
        // Rounds up, so a part-filled row gets floor too: 15 scripts in 6 columns make (15 + 5) /
        // 6 = 3 rows, and a floor up to z = 16.5.
        var rows = (Scripts.Length + Columns - 1) / Columns;
        stage.Light(LightPreset.Morning with { FogDistance = 900 });
        stage.Floor("Bench", x: 14, z: (-5, rows * 5.5f), top: 0, Stuff.Planks);
        stage.KillFloor("Deep", below: -5);
        // The pilots start in front of the first row, which stands at z = 0.
        stage.Starts(Spots.Row(4, new(-3, 0, -3.5f), new(3, 0, -3.5f)));
        stage.VisualOnly(static () => Backdrops.Nursery(floor: -7, clear: 130));
        foreach (var (i, (sign, fit)) in Scripts.Index())
        {
            // Columns are centred on x = 0, and the whole-number division picks the row: script 7
            // is in column 1 of row 1, at x = -6.6 and z = 5.5.
            var foot = new Vector3((i % Columns - (Columns - 1) / 2f) * 4.4f, 0, i / Columns * 5.5f);
            // The extra step for each row shifts the dyes, so script 6 takes number 7.
            var block = stage.Block(sign, foot, new Vector3(1.1f), Stuff.Wood.Dyed(Dyes.InTurn(i + i / Columns)));
            block.Renderer();
            fit(block);
            Station.Sign(sign, foot + new Vector3(0, 0.45f, -1.4f), tilt: 45);
        }

        var visualizer = new GameObject("Visualizer");
        visualizer.Add<AudioReader>();
        // The template calls Bar for its object, so the visualizer can make as many as it wants.
        visualizer.Add<CreateVisualizer>(static it => (it.prefab, it.maxScale) = (new Template("Bar", Bar), 600));
    }

    /// <summary>
    /// Mesh and material come from the shared assets under fixed keys, so the bars use one of each
    /// instead of building their own.
    /// </summary>
    static GameObject Bar() => new GameObject("Bar").Add<MeshRenderer>(static bar => (bar.Mesh, bar.SharedMaterial) =
        (SharedAssets.GetOrAdd("Bar", static () => MeshKit.Box(new Vector3(0.016f, 1, 0.016f))), SharedAssets.GetOrAdd("Bar paint", static () => Material.Lit(Dyes.Coral))))
        .GameObject;

    /// <summary>
    /// One ball is hidden at the start, so the two, which lie in the same place, are not seen
    /// together.
    /// </summary>
    static void Swap(Piece block)
    {
        var (first, second) = (Ball(Dyes.Cream), Ball(Dyes.Cherry));
        second.SetActive(false);
        block.Add<ToggleOnKeyPress>(it => (it.object1, it.object2) = (first, second));

        GameObject Ball(Colour dye) => block.Ball("Ball", new(0, 0.95f, 0), 0.4f, Stuff.Plastic.Dyed(dye)).Renderer().GameObject;
    }

    /// <summary>The tracker frames the scene until the touch takes it away with the block.</summary>
    static void Cameras(Piece block)
    {
        block.Add<HijackedCameraTracker>(static it =>
        {
            it.position = new(0, 12, -14.5f);
            it.rotation = new(27, 0, 0);
            it.FOV = 52;
        });
        block.Add<SetupSceneForVideo>(static it => (it.camPos, it.camRot) = (new(-16, 7, -8), new(24, 52, 0)));
    }

    // The tracker has the camera already, so this one only hides the interface.
    static void Hijacking(Piece block)
    {
        Readout(block, "DebugUI").Name = "DebugUI";
        block.Add<CameraHijacker>();
    }

    static void Steered(Piece block)
    {
        // A loose block can be pushed by the movement's force; without the frozen turn it would
        // tumble.
        block.Loose(mass: 5).Body.Frozen = FrozenAxes.Turn;
        block.Add<CharacterMovement>().movementForce = 90;
    }

    // The sweeper looks for bruisers only when it starts, so they must be there first.
    static IEnumerator<Wait> Sweeping(Piece block)
    {
        yield return Wait.Until(static () => Actor.CachedActors.Count > 0);
        block.Add<TakeGrab>();
    }

    /// <summary>
    /// The test fades only when its flags are set, so Acting sets them in place of somebody at an
    /// inspector.
    /// </summary>
    static void Fading(Piece block)
    {
        var label = Readout(block, "Peekaboo");
        var test = block.Add<TestFade>(it => it.FadeGraphic = label.GameObject.Add<FadeGraphic>(fade => fade.Graphic = label));
        // Each call asks for a run and turns the direction round, so fades in and out alternate.
        block.Add<Acting>().Does = () => (test.run, test.fadeIn) = (true, !test.fadeIn);
    }

    /// <summary>
    /// Makes a label in the world, centred 1.1 m above the block's position. Scripts that write
    /// their own text start with an empty one.
    /// </summary>
    static Label Readout(Piece block, string text)
    {
        var area = RectArea.Create("Readout");
        // At a scale of 0.01 the label's 400 by 80 units become 4 by 0.8 m.
        area.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        (area.Position, area.LocalScale) = (block.Transform.Position + Vector3.UnitY * 1.1f, new Vector3(0.01f));
        var label = MenuKit.Label(area, text, 60, Align.Centre, Dyes.Ink);
        label.Area!.Size = new Vector2(400, 80);
        return label;
    }

    /// <summary>Stands in for a developer who ticks a box every few seconds.</summary>
    sealed class Acting : Component
    {
        /// <summary>
        /// Must be set right after the component is added: OnStarted hands the action over once,
        /// and a later change would have no effect.
        /// </summary>
        public Action Does = null!;

        /// <summary>
        /// The first call comes after 3 s, and the others follow at the same interval.
        /// </summary>
        protected override void OnStarted() => Repeat(Does, 3, 3);
    }
}
