/*
 * Assembles the developers' overlay as one object that carries the spawner, the debug tool, the
 * variables and the statistics, and wires them to each other through DeveloperOverlay's fields.
 * Build is the entry; the other methods supply its parts. Bruiser, Group and Line give templates
 * for things made later, while Lines makes the on-screen column at once.
 */
using KZ.Data.Loading;
using KZ.DebugTools;
using KZ.UI;
using LV;
using Voriz;

namespace KZ.Content;

/// <summary>The template of the developers' overlay: both debug managers and the overlay itself, which is hidden at first.</summary>
static class Overlay
{
    public static GameObject Build()
    {
        var root = new GameObject("Debug Manager");
        var overlay = root.Add<DeveloperOverlay>();
        overlay.spawner = root.Add<DebugManager>(static spawner =>
        {
            spawner.prefabObject = [.. Toys.Spawnables.Where(static one => one.Type == SpawnType.Object).Select(static one => one.Item!)];
            spawner.smallActorPrefab = Bruiser(0.85f, new(0.3f, 0.8f, 0.5f));
            spawner.mediumActorPrefab = Bruiser(1, new(1, 0.6f, 0.2f));
            spawner.largeActorPrefab = Bruiser(1.25f, new(0.6f, 0.4f, 0.9f));
        });
        overlay.tool = root.Add<GUIDebugTool>();
        overlay.variables = root.Add<DebugVariables>(variables =>
        {
            variables._textParent = Lines(root.Transform);
            variables._groupPrefab = new Template("Debug group", Group);
            variables._textPrefab = new Template("Debug line", Line);
        });
        // This reads overlay.variables, so the variables have to be added first.
        overlay.statistics = root.Add<DebugTools.DebugManager>(statistics => statistics._debugVariables = overlay.variables);
        overlay.Shown = false;
        return root;
    }

    /// <summary>
    /// Wraps the common bruiser template with a scale and a colour of its own. Network setup is
    /// turned off on the actor, so a spawned one does without it.
    /// </summary>
    static Template Bruiser(float size, Colour colour) => new($"Bruiser of size {size}", () =>
    {
        var root = BruiserTemplate.Build();
        root.Transform.LocalScale = new Vector3(size);
        var actor = root.Get<Actor>()!;
        actor.IgnoreNetworkSetup = true;
        actor.primaryColor = colour;
        return root;
    });

    static RectArea Lines(Transform parent)
    {
        // The highest sorting order, 32767, puts the lines above other canvases. The pin is the
        // top left corner, with the column 24 to the right and 100 down.
        var lines = RectArea.Create("Lines", MenuKit.Canvas("Debug variables", short.MaxValue, parent))
            .Pin(Vector2.UnitY, Vector2.UnitY, new(24, -100), default);
        lines.GameObject.Add<Column>().Spacing = 10;
        // The column takes its size from its lines, so it grows as variables are added.
        lines.GameObject.Add<FitContent>(static fit => fit.Width = fit.Height = true);
        return lines;
    }

    static GameObject Group()
    {
        var group = RectArea.Create("Group").GameObject;
        group.Add<Image>().Colour = Colour.Black.WithAlpha(0.6f);
        group.Add<Column>().Padding = new Padding(10);
        return group;
    }

    /// <summary>
    /// The label has no parent yet, as it serves as a template. Markup is off so that angle
    /// brackets in a value appear as text, and wrapping is off so that a long value stays on one
    /// line.
    /// </summary>
    static GameObject Line()
    {
        var label = MenuKit.Label(null!, "", 24, colour: Colour.White);
        label.Markup = false;
        label.Wrap = false;
        return label.GameObject;
    }
}
