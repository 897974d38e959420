/*
 * Draws a window of tools inside GUIDebugTool's layer and reacts to the developers' keys. OnFrame
 * works while the window is hidden too: it reads the keys, carries out an armed spawn and drives
 * the model test. DrawWindow hangs on GUIDebugTool.OnGUIAddition, so it is called only while that
 * tool draws. Its spawn buttons merely store an action, which OnFrame runs at the next click that
 * the GUI does not take.
 */
using Audio;
using KZ.Core;
using LV;
using Skein.TDD;
using Wire;
using static Toybox.DeveloperGui;
using Spawner = global::DebugManager;

namespace KZ.DebugTools;

/// <summary>The developers' overlay and its keys: F10 shows and hides it, F11 takes a screenshot.</summary>
public sealed class DeveloperOverlay : Component
{
    const int WindowId = 73002;
    const string ModelWatch = "Model test";

    /// <summary>The player id of spawned bruisers, above those of real players.</summary>
    const int SpawnedId = 10;

    /// <summary>
    /// Spawner is the DebugManager of the global namespace, while statistics has another class of
    /// that name. These references are used without null checks, so they must be set before the
    /// overlay is shown.
    /// </summary>
    public Spawner spawner = null!;
    public DebugManager statistics = null!;
    public DebugVariables variables = null!;
    public GUIDebugTool tool = null!;

    Rect? windowArea;
    bool registered, showsShapes, showsSounds, human, rotate = true;
    (string What, Action Spawn)? pendingSpawn;
    /// <summary>
    /// StopModelTest destroys the test but leaves this reference, so readers use Live() or compare
    /// with null.
    /// </summary>
    NetModelTest? modelTest;

    public bool Shown
    {
        get => tool.Enabled;
        set
        {
            tool.Enabled = variables.Enabled = value;
            variables._textParent.GameObject.SetActive(value);
            pendingSpawn = null;
            // Later showings end here, so the statistics are added just once.
            if (!value || registered) return;
            registered = true;
            statistics.ShowVersionInfo();
            statistics.ShowPerformanceInfo();
        }
    }

    /// <summary>Restarts the test of this session's model, as its server or as a client.</summary>
    public void StartModelTest(bool server)
    {
        StopModelTest();
        modelTest = Global.Instance.Model.Live()?.GameObject.Add<NetModelTest>();
        if (server) modelTest.Live()?.StartServerTest();
        else modelTest.Live()?.StartClientTest();
    }

    public void StopModelTest()
    {
        modelTest.Live()?.Destroy();
        GUIDebugTool.Set(ModelWatch, null);
    }

    /// <summary>
    /// The event is static and would go on calling a disabled overlay, so the subscription needs
    /// its counterpart in OnDisabled.
    /// </summary>
    protected override void OnEnabled() => GUIDebugTool.OnGUIAddition += DrawWindow;
    protected override void OnDisabled() => GUIDebugTool.OnGUIAddition -= DrawWindow;

    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is { } keys)
        {
            if (keys[Key.F10].Pressed) Shown = !Shown;
            if (keys[Key.F11].Pressed) Global.Instance.Debug!.TakeDebugScreenshot();
        }
        if (pendingSpawn is { } armed && InputDevices.Mouse is { LeftButton.Pressed: true } && !TakesPointer)
        {
            // Disarms before the call, so that one press of a button drops one thing.
            pendingSpawn = null;
            armed.Spawn();
        }
        RunModelTest();
    }

    void RunModelTest()
    {
        // Without a test this branch runs in every frame to no effect: there is nothing to
        // destroy, and Set with null only removes the key.
        if (modelTest == null || modelTest._Model == null)
        {
            StopModelTest();
            return;
        }
        if (modelTest._Server)
        {
            modelTest.RunServerItemTest();
            modelTest.RunServerCollectionTest();
        }
        if (Shown) GUIDebugTool.Set(ModelWatch, modelTest.Describe());
    }

    void DrawWindow()
    {
        var size = new Vector2(390, 355) * Magnification;
        // Placed once, near the right edge and centred in height: a window of 1920 x 1080 at
        // magnification 1 gives x = 1510 and y = 362.5. After that the area returned by Window is
        // kept.
        windowArea ??= new Rect(new Vector2(Toybox.Window.Width - size.X - 20, Math.Max(0, (Toybox.Window.Height - size.Y) / 2)), size);
        windowArea = DeveloperGui.Window(WindowId, "Tools (F10 hides, F11 takes a screenshot)", windowArea.Value, () =>
        {
            DrawViews();
            DrawTime();
            DrawSpawning();
            DrawModelTest();
        });
    }

    void DrawViews()
    {
        // Toggle returns the state after this draw, so a difference from the field means that it
        // was clicked.
        if (Toggle(showsShapes, "Bruisers as their shapes") != showsShapes)
        {
            if (showsShapes = !showsShapes) Global.Instance.Debug!.EnableDebugView();
            else Global.Instance.Debug!.DisableDebugView();
        }
        if (Toggle(showsSounds, "A ball for each sound source") != showsSounds)
            AudioController.Instance.EnableDebugRender(showsSounds = !showsSounds);
        if (Button("Paint holds and hide skins (until the next scene)")) spawner.DebugView();
        if (!Button("Watch marked fields")) return;
        DebugVariables.GatherAllReferenceTypes();
        DebugVariables.GatherAllReferenceVariables();
    }

    void DrawTime()
    {
        Heading($"Time scale: {Clock.Scale:0.0#}");
        Row(() =>
        {
            foreach (var adjustment in Enum.GetValues<Spawner.Adjustment>())
                if (Button($"{adjustment}")) spawner.AdjustTimeScale(adjustment);
        });
    }

    void DrawSpawning()
    {
        Heading(pendingSpawn is { } armed ? $"Click where it shall drop: {armed.What}" : "Drop at the next click");
        Row(() =>
        {
            // The lambda reads human when the drop happens, not when the button is pressed, so the
            // toggle still counts after arming. The same goes for rotate below.
            foreach (var scale in Enum.GetValues<Spawner.Scale>()) Offer($"{scale}", () => spawner.SpawnActor(SpawnedId, scale, human));
            human = Toggle(human, "stands idle");
        });
        // Index comes before Chunk so that an id is the position in the whole array: with six
        // prefabs, the second row has the ids 4 and 5.
        foreach (var things in spawner.prefabObject.Index().Chunk(4))
            Row(() =>
            {
                foreach (var (id, thing) in things)
                    Offer(Path.GetFileName(thing.Name), () => spawner.SpawnObject(id, spawner.prefabSpawnOffset, rotate));
            });
        rotate = Toggle(rotate, "turned at random");

        void Offer(string what, Action spawn)
        {
            if (Button(what, 80 * Magnification)) pendingSpawn = (what, spawn);
        }
    }

    void DrawModelTest()
    {
        Heading(modelTest.Live() is { _Server: true } ? "Model test: A adds, R removes, U updates" : "Model test");
        if (modelTest != null)
        {
            if (Button("Stop")) StopModelTest();
        }
        else if (!NetworkServer.active && !NetworkClient.active) Label("needs a session");
        else Row(() =>
        {
            // Where a server is active both roles are offered, on a mere client just the second.
            if (NetworkServer.active && Button("As server")) StartModelTest(server: true);
            if (Button("As client")) StartModelTest(server: false);
        });
    }

    static void Heading(string text)
    {
        Gap(6);
        Label(text, colour: new Colour(1, 0.85f, 0.4f));
    }
}
