/*
 * Builds two houses from one shell and lets their fronts slide away for the indoor cameras. Build
 * runs once per side: it makes walls, stairs, roof and front in the house's own coordinates, where
 * the front is at z = -3 and the back at z = 3, and then Home or Shop adds the furniture.
 * MarkInteriors places a named camera marker and a box for each room in world coordinates, so a
 * change to the layout must be repeated there. The room names tie the two together: Opens compares
 * them with the room whose camera is active.
 */
using KZ.Camara;
using static KZ.Content.Dyes;
using static KZ.Content.StreetsRemake;

namespace KZ.Content;

/// <summary>
/// The two houses that one can enter, each with stairs to its flat roof: a home with kitchen and bedroom on the left, and a shop.
/// </summary>
static class DollsHouse
{
    /// <summary>
    /// X is the distance of each house from the middle of the town, and Storey is the height of the
    /// walkable roof above the ground floor.
    /// </summary>
    public const float X = 11, Storey = 2.7f;

    /// <summary>
    /// Half and Inside are the outer and inner half widths, which leaves side walls 0.2 thick. The
    /// parapet tops out at 3.25, and the doorway is 2.6 wide.
    /// </summary>
    const float Half = 4, Inside = 3.8f, Front = -3, Parapet = Storey + 0.55f, DoorHalf = 1.3f, DoorHeight = 2.1f;

    /// <summary>The z at which the stairwell begins.</summary>
    const float Well = 1.2f;

    static Stuff Trim => Stuff.Wood.Dyed(White);

    /// <param name="side">-1 or 1. The stairs rise away from the middle of the town.</param>
    public static void Build(Stage stage, float side)
    {
        var house = stage.Group(side < 0 ? "Home" : "Shop", new(side * X, Kerb, Buildings)).Merged();
        var paint = Stuff.Wood.Dyed(side < 0 ? Pink : Mint);
        house.Mirror(wall => house.Block("Wall", (wall * Inside, wall * Half), (0, Parapet), (Front + 0.2f, 3), paint));
        house.Block("Wall", Inside, (0, Parapet), (2.8f, 3), paint);
        // The flight fills the strip from z = 1.2 to 2.8, between the stairwell's edge and the
        // back wall. It climbs 2.7 over a run of 4.95 and meets the landing at 2.45. The roof
        // stops at Well, so the strip above the steps stays open.
        house.Stairs("Stair", from: new(side * -2.5f, 0, 2), to: new(side * 2.45f, Storey, 2), width: 1.6f, Stuff.Wood);
        house.Floor("Landing", (side * 2.45f, side * Inside), (Well, 2.8f), Storey, Stuff.Planks, thick: 0.2f);
        house.Floor("Roof", Inside, (Front + 0.2f, Well), Storey, Stuff.Planks, thick: 0.2f).Fades();

        // The front is a group of its own, so that piers, lintel, windows and awning slide as one
        // while the rest of the house stays.
        var front = house.Group("Front").Fades();
        front.Mirror(pier => front.Block("Pier", (pier * DoorHalf, pier * Half), (0, DoorHeight), (Front, Front + 0.2f), paint));
        front.Block("Lintel", Half, (DoorHeight, Parapet), (Front, Front + 0.2f), paint);
        stage.VisualOnly(() =>
        {
            Paper(house, side < 0 ? Print.Dots(Rose, 0.5f, 0.25f) : Print.Stripes(Mint, 0.3f));
            house.Block("Lino", Inside, (-0.1f, 0.012f), (Front, 2.8f),
                Stuff.Tile.Dyed(White).Printed(Print.Checks(side < 0 ? Sky : Apricot, 0.8f)));
            // Trim sticks out past the wall that it covers, here from -3.08 to -2.76 against -3 to
            // -2.8, because faces in the same plane would flicker.
            front.Block("Cornice", Half + 0.06f, (Parapet - 0.16f, Parapet + 0.03f), (Front - 0.08f, Front + 0.24f), Trim);
            front.Mirror(pier =>
            {
                front.Block("Door frame", (pier * (DoorHalf - 0.02f), pier * (DoorHalf + 0.16f)), (0, DoorHeight),
                    (Front - 0.05f, Front + 0.22f), Trim);
                Window(front, new(pier * 2.7f, 1.3f, Front), side < 0 ? Rose : Butter);
            });
            // The awning of the home spans little more than its door, 1.6 to each side; that of
            // the shop spans 3.9, nearly the whole front.
            Awning(front, side < 0 ? DoorHalf + 0.3f : Half - 0.1f, side < 0 ? Rose : Coral);
        });

        // Sinking by 3.35 takes the top of the lintel from 3.25 to 0.1 below the floor. The home's
        // front also sinks for the bedroom, whose own front rises at the same time.
        Opens(front, way: -Parapet - 0.1f, side < 0 ? ["Kitchen", "Bedroom"] : ["Shop"]);
        if (side > 0) Shop(stage, house);
        else Home(stage, house, paint);
    }

    /// <summary>Marks the rooms that have a camera of their own in free mode. Each marker stands at the place of the camera.</summary>
    /// <remarks>
    /// The controls turn with the camera, so none stands above a way: they would turn round under a player who walks through.
    /// </remarks>
    public static void MarkInteriors()
    {
        var root = new GameObject("CamarasInteriores").Transform;
        var room = new Vector3(2 * Inside, Storey - 0.2f, 5.6f);
        // This is the height of the centre of a ground floor room, not of its floor: the kerb plus
        // half of the 2.5 between floor and ceiling.
        var floor = Kerb + (Storey - 0.2f) / 2;
        Mark("Kitchen", new(-X, 2.4f, 4.4f), new(-X, floor, Buildings), room);
        // The box matches the bedroom that Home builds: from -0.8 to 3.8 across, so 4.6 wide with
        // its middle 1.5 to the right of the house's.
        Mark("Bedroom", new(-X + 1.5f, Storey + 3, 4.8f), new(-X + 1.5f, floor + Storey, 9.2f), new(4.6f, room.Y, 4));
        Mark("Shop", new(X, 2.4f, 4.4f), new(X, floor, Buildings), room);
        new GameObject("Garage", root).Transform.Position = new Vector3(-4.3f, 3.3f, 8.8f);

        void Mark(string name, Vector3 camera, Vector3 centre, Vector3 size)
        {
            var marker = new GameObject(name, root);
            marker.Transform.Position = camera;
            // The marker stands at the camera but the box must cover the room, so its centre is
            // the offset between them; for the bedroom that is 4.4 along z. It stays disabled, as
            // it only records the room's extent.
            marker.Add<BoxCollider>(zone =>
            {
                zone.Centre = centre - camera;
                zone.Size = size;
                zone.Enabled = false;
            });
        }
    }

    /// <summary>Slides a front up or down, out of the camera's way, while the camera of one of its rooms is in use.</summary>
    static void Opens(Piece front, float way, string[] rooms)
    {
        // Progress of this front from 0, shut, to 1, fully away. Each call of Opens captures its
        // own, so the fronts move independently.
        var open = 0f;
        front.Animated((_, _) =>
        {
            var shown = KZCamarasInteriores.Instancia.Live()?.Activo is { } room && Array.IndexOf(rooms, room.nombre) >= 0;
            // A shut front costs no more than the test above. The comparison with 0 is exact
            // because MoveTowards stops on its target and does not pass it.
            if (!shown && open == 0) return;
            open = Maths.MoveTowards(open, shown ? 1 : 0, Clock.RealDelta * 2.5f);
            // Eases in and out: a quarter of the way through, the front has moved 0.16 of the
            // distance, and at half exactly half. The full slide takes 0.4 seconds.
            front.Look!.LocalPosition = Vector3.UnitY * (way * open * open * (3 - 2 * open));
        });
    }

    static void Home(Stage stage, Piece house, Stuff paint)
    {
        var oven = Print.Picture("Doll's oven", static door => door.Box(new(0, -0.2f), new(1.4f, 1.1f), Ink, 0.15f)
            .Disc(new(-0.5f, 0.68f), 0.13f, Cherry).Disc(new(0, 0.68f), 0.13f, Cherry).Disc(new(0.5f, 0.68f), 0.13f, Cherry));
        // Stove and dresser back onto the high end of the stairs, which leaves the foot of the
        // flight, at x = 2.5, clear.
        house.Block("Stove", (-1.6f, -0.6f), (0, 0.9f), (0.55f, Well), Stuff.Tin.Dyed(White).Printed(oven.On(Faces.Front)));
        house.Block("Dresser", (-3.8f, -1.7f), (0, 0.9f), (0.55f, Well), Stuff.Wood.Dyed(Sky).Printed(Print.Border(White, 0.05f, 0.14f)));
        house.Cylinder("Table leg", new(-2.9f, 0, -1.6f), 0.3f, 0.65f, Trim, top: 0.12f);
        house.Cylinder("Table", new(-2.9f, 0.65f, -1.6f), 0.7f, 0.1f, Stuff.Canvas.Printed(Print.Gingham(Coral, 0.15f)));
        // Toys belong to the stage and not to the house, so their places are converted to world
        // coordinates. The spoon's height of 0.9 is the top of the dresser.
        stage.Toy(Toys.Spoon, at: house.Transform.PointToWorld(new(-2.75f, 0.9f, 0.85f)));

        // The bedroom takes up the inner part of the roof, and opens onto the rest.
        const float left = -0.8f, top = 2 * Storey - 0.3f;
        // The outer wall carries on from the parapet, but the one along the stairwell starts at
        // the roof itself, since no parapet stands there.
        house.Block("Wall", (Inside, Half), (Parapet, top), (Front + 0.2f, Well), paint);
        house.Block("Wall", (left, Inside), (Storey, top), (Well - 0.15f, Well),
            Stuff.Wood.Dyed(Cream).Printed(Print.Dots(Lilac, 0.5f, 0.25f)));
        var upper = house.Group("Bedroom front").Fades();
        // Rising by 6 lifts the lower edge from 3.25 to 9.25, above the bedroom camera.
        Opens(upper, way: 6, ["Bedroom"]);
        upper.Block("Front", (left, Half), (Parapet, top), (Front, Front + 0.2f), paint);
        upper.Block("Roof", (left - 0.2f, Half + 0.15f), (top, top + 0.25f), (Front - 0.25f, Well + 0.1f), Stuff.Wood.Dyed(Brick));
        house.Block("Bed", (2.3f, Inside), (Storey, Storey + 0.35f), (-1.3f, Well - 0.15f),
            Stuff.Plush.Dyed(White).Printed(Print.Gingham(Slate, 0.25f)));
        stage.Toy(Toys.Cushion, at: house.Transform.PointToWorld(new(3.05f, Storey + 0.35f, 0.5f)));
        stage.VisualOnly(() =>
        {
            foreach (var x in (float[])[0.45f, 2.7f]) Window(upper, new(x, Parapet + 0.9f, Front), Lilac);
            house.Cylinder("Rug", new(0.7f, Storey, -0.9f), 1.1f, 0.02f, Stuff.Knit);
            // The models are large ones scaled down. Their heights are the tops of the stove, 0.9,
            // and of the table, 0.65 + 0.1.
            house.Show("Teapot", new(-1.1f, 0.9f, 0.85f), static () => BigThings.Teapot(Teal)).Scaled(0.05f).Merged().Shadowless();
            house.Show("Mug", new(-2.9f, 0.75f, -1.6f), static () => BigThings.Mug(Butter)).Scaled(0.07f).Merged().Shadowless();
        });
    }

    static void Shop(Stage stage, Piece house)
    {
        house.Block("Counter", (2.3f, 3), (0, 0.8f), (-2.2f, 0), Stuff.Wood.Dyed(Coral).Printed(Print.Stripes(Cream, 0.2f).On(Faces.Sides)));
        // As in the home, the furniture stands against the high end of the stairs, here on the
        // other side, and keeps clear of their foot at x = -2.5.
        house.Block("Shelves", (-0.4f, Inside), (0, 0.7f), (0.7f, Well), Trim);
        stage.Toy(Toys.Crate, at: house.Transform.PointToWorld(new(-3.2f, 0, -2.1f)));
        stage.Toy(Toys.Skittle, at: house.Transform.PointToWorld(new(2.65f, 0.8f, -1.7f)));
        // Heights inside this group count from the roof. The shade reaches z = 0.6 at most, short
        // of the stairwell at 1.2.
        var parasol = house.Group("Parasol", new(-1.8f, Storey, -1)).Fades();
        parasol.Rod("Pole", new(0, 0.06f, 0), new(0, 2.4f, 0), 0.06f, Trim);
        parasol.Cylinder("Shade", new(0, 2.1f, 0), 1.6f, 0.7f, Stuff.Canvas.Printed(Print.Dots(Coral, 0.5f)), top: 0.05f);
        stage.VisualOnly(() =>
        {
            house.Row(8, new(0, 0.7f, 0.95f), new(3.4f, 0.7f, 0.95f), (at, i) =>
                house.Show("Jar", at, () => BigThings.Jar(i)).Scaled(0.06f).Merged().Shadowless());
            house.Block("Till", new Vector3(2.65f, 0.8f, -0.5f), new Vector3(0.5f, 0.4f, 0.6f),
                Stuff.Tin.Dyed(Ochre).Printed(Print.Dots(Cream, 0.14f)));
        });
    }

    static void Paper(Piece house, Print pattern)
    {
        // The paper is 0.02 thick, lies on the inner faces of the walls and ends at 2.5, the
        // underside of the roof.
        var paper = Stuff.Cotton.Dyed(Cream).Scaled(0.1f).Printed(pattern).Glowing(0.4f);
        house.Mirror(wall => house.Block("Wallpaper", (wall * (Inside - 0.02f), wall * Inside), (0, Storey - 0.2f), 2.8f, paper));
        house.Block("Wallpaper", Inside, (0, Storey - 0.2f), (2.78f, 2.8f), paper);
    }

    static void Window(Piece wall, Vector3 at, Colour curtains)
    {
        // The curtain colour is part of the picture's name, so that windows with different
        // curtains do not share a name.
        var panes = Print.Picture($"Doll's window {curtains.ToHex()}", window => window.Box(default, new(1.7f, 1.7f), Sky, 0.05f)
            .Fill([new(-0.85f, -0.85f), new(-0.65f, -0.2f), new(-0.1f, 0.85f), new(-0.85f, 0.85f)], curtains)
            .Fill([new(0.85f, -0.85f), new(0.65f, -0.2f), new(0.1f, 0.85f), new(0.85f, 0.85f)], curtains)
            .Line([new(0, -0.9f), new(0, 0.9f)], 0.09f, White).Line([new(-0.9f, 0), new(0.9f, 0)], 0.09f, White));
        // One block goes right through the wall and stands out 0.05 on both sides, so the same
        // panes show indoors and outdoors. The window box below ends where the window begins, at
        // 0.55 under the given point.
        wall.Block("Window", at + new Vector3(0, -0.55f, 0.1f), new Vector3(1.4f, 1.15f, 0.3f),
            Trim.Printed(panes.Stretched().On(Faces.Front | Faces.Back)));
        wall.Block("Window box", at + new Vector3(0, -0.8f, -0.1f), new Vector3(1.5f, 0.25f, 0.22f),
            Stuff.Felt.Printed(Print.Dots(Butter, 0.22f, 0.5f)));
    }

    /// <summary>
    /// The sheet is laid out level, reaching 0.05 into the wall, and then tilted by 32 degrees
    /// about x.
    /// </summary>
    static void Awning(Piece wall, float half, Colour dye) => wall
        .Block("Awning", half, (DoorHeight + 0.25f, DoorHeight + 0.33f), (Front - 0.85f, Front + 0.05f),
            Stuff.Canvas.Dyed(White).Printed(Print.Stripes(dye, 0.32f)))
        .Turned(-32, 0, 0);
}
