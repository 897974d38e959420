using KZ.Content.Sounds;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Core.UI;
using KZ.UI;
using KZ.UI.CoinScreen;
using KZ.View;
using KZ.View.UI;
using static KZ.UI.CoinScreen.CoinScreenScorerEntry;

namespace KZ.Content.Interface;

/// <summary>
/// The templates of the coin screen and its balloons. The game's camera draws the plates over its blur, the interface's camera the balloons
/// on top.
/// </summary>
static class CoinScreenTemplates
{
    const string Folder = "interface/balloons/";

    public static void Register()
    {
        BuiltIn.Register(Folder + "skin", BalloonShapes.Skin);
        BuiltIn.Register(Folder + "calm", static () => BalloonShapes.Features(cheering: false));
        BuiltIn.Register(Folder + "cheering", static () => BalloonShapes.Features(cheering: true));
        BuiltIn.Register(Folder + "string", BalloonShapes.String);
        BuiltIn.Register(Folder + "fat star", static () => BalloonShapes.Star(air: 1));
        BuiltIn.Register(Folder + "limp star", static () => BalloonShapes.Star(air: 0));
        BuiltIn.Register(Folder + "rubber", static () => Stuff(Colour.White, gloss: 1, foil: 0));
        BuiltIn.Register(Folder + "print", static () => Stuff(Colour.White, gloss: 0.15f, foil: 0, above: 1));
        BuiltIn.Register(Folder + "gold", static () => Stuff(new Colour(1, 0.8f, 0.13f), gloss: 1, foil: 0.75f));
        BuiltIn.Register(Folder + "grey", static () => Stuff(new Colour(0.56f, 0.53f, 0.64f), gloss: 0.1f, foil: 0.2f, above: -1));
        BuiltIn.Register("interface/rays", Rays);

        Assets.Register(CoinScreenHandler.COIN_SCREEN_SCORE_ENTRY_PATH, Entry, UIDirector.CacheLabel);
        Assets.Register(BRUISER_BALLOON_RESOURCE_PATH, Face, UIDirector.CacheLabel);
        Assets.Register(STAR_FILLED_BALLOON_RESOURCE_PATH, FilledStar, UIDirector.CacheLabel);
        Assets.Register(STAR_EMPTY_BALLOON_RESOURCE_PATH, static () => StarPlace("Empty star").Place.GameObject, UIDirector.CacheLabel);
        GlobalObject.AddChild("Coin screen", Screen);
    }

    static void Screen(GameObject node)
    {
        node.SetActive(false);
        var canvas = MatchCanvas.Create("Canvas", node.Transform, overBlur: true);
        canvas.GameObject.Add<UIControllerFallback>(static panel => HeadsetPanel.Place(panel, 3));
        // In a headset the balloons stand before the plates, in the same space.
        if (VRUtils.IsVR) (canvas.GameObject.Layer, canvas.Get<Canvas>()!.OnTop) = (VRUtils.PanelLayer, false);
        // A headset's panel has edges, so the shade must reach beyond them.
        var beyond = VRUtils.IsVR ? -2000 : -20;
        var shade = MenuKit.Area("Shade", canvas).Stretch(beyond, beyond, beyond, beyond).GameObject.Add<Image>();
        var rows = RectArea.Create("Rows", canvas);
        MenuKit.Column(rows, spacing: 4);
        rows.GameObject.Add<FitContent>(static fit => fit.Width = fit.Height = true);
        var confetti = Confetti.Build(canvas);
        canvas.GameObject.Add<CoinParty>(party =>
        {
            party.Rows = rows;
            party.Shade = shade;
            party.Confetti = confetti;
        });

        node.GetInParents<Global>(inactive: true)!.CoinScreenHandler = node.Add<CoinScreenHandler>(screen =>
        {
            screen.EntryFieldParentRef = rows;
            (screen.InflateAudioClip, screen.PopAudioClip) = (SoundContent.Clip("inflate-1"), SoundContent.Clip("pop-1"));
        });
    }

    static GameObject Entry()
    {
        var root = MenuKit.Sized(RectArea.Create("Row"), 100, 100);
        var body = MenuKit.Area("Body", root);
        var bar = RectArea.Create("Bar", body);
        var ring = MenuKit.AddPlate(bar, "Ring", "ring", HouseStyle.Selected, -8);
        var plate = MenuKit.AddPlate(bar, "Plate", "pill", HouseStyle.Panel, 0);
        var stars = MenuKit.Row(body, "Stars", spacing: 0);
        var face = RectArea.Create("Face", body);
        var entry = root.GameObject.Add<CoinScreenScorerEntry>(entry => (entry.BruiserFieldParentRef, entry.ScoreFieldParentRef) = (face, stars));
        root.GameObject.Add<CoinRow>(row =>
        {
            row.Entry = entry;
            row.Body = body;
            row.Bar = bar;
            row.Plate = plate;
            row.Ring = ring;
        });
        return root.GameObject;
    }

    // The first child is moved and the first renderer tinted, so the features come below the skin.
    static GameObject Face()
    {
        var root = new GameObject("Face balloon");
        root.Add<CoinScreenBalloon>();
        var skin = Piece(root.Transform, "skin", "rubber");
        Piece(skin, "calm", "print");
        Piece(skin, "cheering", "print").GameObject.SetActive(false);
        Piece(skin, "string", "rubber");
        return root;
    }

    static GameObject FilledStar()
    {
        var (place, limp) = StarPlace("Filled star");
        var rays = RectArea.Create("Rays", place).GameObject.Add<Image>(static image => image.Sprite = HouseStyle.Picture("rays"));
        rays.Area!.Size = new Vector2(250);
        var balloon = new GameObject("Balloon", place).Add<CoinScreenBalloon>(static balloon =>
            balloon.inflateAnimCurve = new Curve(new(0, 0, 0, 3), new(0.6f, 1.3f), new(0.85f, 0.95f), new(1, 1)));
        var foil = Piece(balloon.Transform, "fat star", "gold");
        place.GameObject.Add<CoinStar>(star =>
        {
            star.Balloon = balloon;
            star.Foil = foil;
            star.Limp = limp.GameObject;
            star.Rays = rays;
        });
        return place.GameObject;
    }

    static (RectArea Place, Transform Limp) StarPlace(string name)
    {
        var place = MenuKit.Sized(RectArea.Create(name), CoinRow.StarWidth, CoinRow.StarWidth);
        var limp = Piece(place, "limp star", "grey");
        limp.LocalScale = new Vector3(0.66f);
        return (place, limp);
    }

    static Transform Piece(Transform parent, string mesh, string stuff)
    {
        var piece = new GameObject(mesh, parent) { Layer = LoadScreenSystem.Layer };
        piece.Add<MeshRenderer>(renderer =>
        {
            (renderer.Mesh, renderer.SharedMaterial) = (BuiltIn.Get<Mesh>(Folder + mesh), BuiltIn.Get<Material>(Folder + stuff));
            renderer.CastsShadows = renderer.ReceivesShadows = false;
        });
        return piece.Transform;
    }

    /// <param name="above">Raises the render queue: soft edges need everything behind them drawn first.</param>
    static Material Stuff(Colour colour, float gloss, float foil, int above = 0)
    {
        var material = Material.Make("KerfuffleZoo/Interface/Balloon")!;
        material.Queue += above;
        material.SetColour(URPConstants.idShaderBaseColor, colour);
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Foil", foil);
        return material;
    }

    static Sprite Rays() => new(FlatShapes.Paint("Rays", 256, 256, static at =>
    {
        var ray = FlatShapes.Edge(-MathF.Sin(MathF.Atan2(at.Y, at.X) * 10) * at.Length() / 10 + at.Length() * 0.015f);
        return new Colour(1, 1, 1, Math.Max(ray * (1 - FlatShapes.Smooth(50, 126, at.Length())), 1 - FlatShapes.Smooth(20, 80, at.Length())));
    }));
}
