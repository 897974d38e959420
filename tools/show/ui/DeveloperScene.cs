/*
 * Fills the screen with sample developer windows over a diorama. Build adds the component Windows,
 * whose Draw runs whenever DeveloperGui raises its Drawing event. Each control takes the present
 * value and returns the next one, so the fields of Windows carry the state from one drawing to the
 * next.
 */
namespace KZ.Show;

/// <summary>Every control of the developer windows.</summary>
public sealed class DeveloperScene : ShowScene
{
    public override string Name => "developer";
    public override string Shows => "developer windows";

    public override void Build()
    {
        new Diorama().Build();
        new GameObject("Windows").Add<Windows>();
    }

    sealed class Windows : Component
    {
        Rect place = new(60, 60, 520, 560);
        int tab = 1;
        bool follow = true;
        string search = "Büro";
        float distance = 9;
        Vector2 scroll;

        /// <summary>
        /// Subscribing and unsubscribing must stay paired: the event would otherwise go on calling
        /// Draw, and hold the component, after it is disabled.
        /// </summary>
        protected override void OnEnabled() => DeveloperGui.Drawing += Draw;
        protected override void OnDisabled() => DeveloperGui.Drawing -= Draw;

        void Draw()
        {
            // Starting 330 from the right edge with a width of 320 leaves a gap of 10.
            DeveloperGui.Area(new Rect(Window.Width - 330, 8, 320, 40), () => DeveloperGui.Label("DebugMap · ready · IA: 3"));
            DeveloperGui.Area(new Rect(700, 60, 300, 300), () => DeveloperGui.Box(() =>
            {
                DeveloperGui.Label("Ready connections: 2");
                DeveloperGui.Label("ConnectionId: 1 Scene: Menu (loaded)", colour: new Colour(1, 0.92f, 0.016f));
            }));
            // The returned rectangle is kept, and the next drawing starts from it.
            place = DeveloperGui.Window(73001, "DebugMap (F1 para cerrar)", place, () =>
            {
                tab = DeveloperGui.Toolbar(tab, "Disfraz", "Cámara", "IA", "Escena");
                DeveloperGui.Gap(6);
                DeveloperGui.Row(() =>
                {
                    DeveloperGui.Label("Buscar:", 60);
                    search = DeveloperGui.TextField(search, 220);
                    DeveloperGui.Button("Aleatorio", 100);
                });
                follow = DeveloperGui.Toggle(follow, "Seguir al jugador (F4)");
                DeveloperGui.Row(() =>
                {
                    DeveloperGui.Label($"Distancia: {distance:0.0}", 170);
                    distance = DeveloperGui.Slider(distance, 1.5f, 60);
                });
                scroll = DeveloperGui.Scroll(scroll, 200, () =>
                {
                    for (var i = 0; i < 20; i++) DeveloperGui.Button($"Preset {i}", tint: i == 2 ? new Colour(1, 0.92f, 0.016f) : null);
                });
                DeveloperGui.Row(() =>
                {
                    // Hues run from 0 to 0.9 in steps of a tenth, so button 4 has hue 0.4 and red
                    // does not come twice.
                    for (var i = 0; i < 10; i++) DeveloperGui.Button(i == 4 ? "●" : "", 36, 24, Colour.FromHsv(i / 10f, 0.7f, 0.9f));
                });
            });
        }
    }
}
