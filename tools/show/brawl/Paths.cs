/*
 * Runs a planned match and draws the navigation data over it in each late frame. Options picks the
 * plan, which Stage and Launch then use, so it has to come first. The overlay is a separate object
 * that reads the mesh, links, throw points and agents afresh each time, and so follows changes
 * during the game.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Tour;

namespace KZ.Show;

/// <summary>Draws the navigation mesh and links of a stage over a game of waves.</summary>
public sealed class Paths : GameScene
{
    MatchPlan plan = new(Arena.Key, GameModeEnum.Waves, 1, 1);

    public override string Name => "paths";
    public override string Shows =>
        "the navigation mesh by area, with borders, links, throw points and each agent's way; --stage KEY, --mode ID";
    public override string Stage => plan.Stage;

    public override bool Ready => GameManagerNew.Instance.Live() is { CurrentState: GameManagerNew.GameState.Active };

    public override EngineOptions Options(params string[] arguments)
    {
        var plans = new TourOptions(arguments).Plans();
        // Waves are preferred because their enemies walk the mesh; without such a plan the first
        // one is taken.
        plan = plans.FirstOrDefault(static each => each.Mode == GameModeEnum.Waves) ?? plans[0];
        Dice.StartRun(plan.Seed);
        return base.Options(arguments);
    }

    /// <summary>
    /// The overlay has to outlive the change of scene that brings the stage.
    /// </summary>
    public override void Build() => new GameObject("Paths").Add<Overlay>().GameObject.KeepAcrossScenes();

    protected override void Launch(string stage) => plan.Launch();

    sealed class Overlay : Component
    {
        static readonly Vector3 Lift = new(0, 0.04f, 0);
        static readonly Colour Floor = new(0.1f, 0.5f, 1), Other = new(1, 0.5f, 0), Link = new(1, 0, 0.8f), Throw = new(1, 0.1f, 0.1f);
        static readonly Colour Border = new(0, 0, 0.3f), Way = new(0, 0.9f, 0.1f);

        protected override void OnLateFrame()
        {
            var (vertices, indices, areas) = NavMesh.Triangulate();
            // Three indices make a triangle but there is one area for each, so i = 6 reads
            // areas[2]. Only the edge from the first corner to the second is drawn.
            for (var i = 0; i < indices.Length; i += 3)
                Line(vertices[indices[i]], vertices[indices[i + 1]], areas[i / 3] == NavArea.Floor ? Floor : Other);
            foreach (var (from, to) in NavMesh.Borders()) Line(from, to, Border);
            // A closed link takes the colour of the borders.
            foreach (var link in NavMesh.Links) DebugDraw.Line(link.Start, link.End, link.Open ? Link : Border, depthTest: false);
            foreach (var point in Find.AllByTag(KZPuntosLanzamiento.Etiqueta)) DebugDraw.WireSphere(point.Transform.Position, 0.15f, Throw);
            foreach (var agent in Find.All<NavAgent>())
            {
                DebugDraw.WireSphere(agent.Transform.Position, 0.12f, Way);
                // Starts at 1 to join each corner to the one before; a path of fewer than two
                // corners draws nothing.
                for (var i = 1; i < agent.Path.Count; i++) DebugDraw.Line(agent.Path[i - 1], agent.Path[i], Way, depthTest: false);
            }
        }

        static void Line(Vector3 from, Vector3 to, Colour colour) => DebugDraw.Line(from + Lift, to + Lift, colour);
    }
}
