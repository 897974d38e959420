/*
 * Builds one player's tag from code: a card of arrow rows to change colour, costume and crew, and
 * a sign that asks a new player to join. Build is the way in: it stores what the tag follows,
 * builds card and sign, then hands the sign and the tick to a NamebarHandler. Card and sign start
 * hidden; the late frame shows the card while its reel has a player, and moves both over the reel.
 * A click on an arrow runs through Clicked, which checks whether the change is allowed.
 */
using KZ.Movil;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;

namespace KZ.Content;

// Builds the parts of a tag.
partial class PlayerTag
{
    /// <summary>
    /// Follow also divides by this width to get the tag's scale in a room, so a new value changes
    /// both the layout and the scale.
    /// </summary>
    const float Width = 204;

    /// <summary>
    /// Holds the touch areas and not the pictures inside them, so that Show hides an arrow and
    /// stops its clicks in one go.
    /// </summary>
    readonly List<GameObject> arrows = [];
    RectArea card = null!, sign = null!;
    Image header = null!, device = null!, crew = null!, joinGlyph = null!;
    Label member = null!;
    LocalisedText number = null!, costume = null!, ready = null!, crewName = null!;

    /// <summary>
    /// The point is an index into the stand's spawn points. Without a room, Follow takes its share
    /// as 0 and the tag keeps its full size.
    /// </summary>
    public static PlayerTag Build(RectArea layer, BruiserMenuManager stand, int point, BruiserCostumeApplicatorBase slots, RoomLayout? room)
    {
        var tag = MenuKit.Area($"Tag {point}", layer).GameObject.Add<PlayerTag>();
        var points = stand._bruiserSpawnPoints;
        tag.slots = slots;
        tag.reel = points._spawnPoint![point];
        // The first half of the points is the front row: of 8 points, 0 to 3. BuildCard reads
        // this, so it must be set before that call.
        tag.inFront = point < points.TotalPoints / 2;
        tag.room = room;
        // Follow counts positions from the lower left corner and divides them by the scale, which
        // is only right while the tag scales about that corner.
        tag.Area!.Pivot = Vector2.Zero;
        tag.BuildCard();
        tag.BuildSign();
        var tick = Picture(tag.header.Transform, "Steers", Signs.Tick).Area!.Pin(Vector2.One, new(0.5f), new(4, -8), new(46));
        tag.bar = tag.GameObject.Add<NamebarHandler>(bar =>
        {
            bar._bruiserManager = stand;
            bar._pointID = point;
            bar._joinSign = tag.sign.GameObject;
            bar._uiController = tick.GameObject;
        });
        return tag;
    }

    static Image Picture(Transform parent, string name, Sprite? sprite) => RectArea.Create(name, parent).GameObject.Add<Image>(image =>
    {
        image.Sprite = sprite;
        image.KeepAspect = true;
        image.TakesHits = false;
    });

    /// <summary>
    /// The rows stack in the order in which they are added. Texts and colours stay blank here,
    /// because Show fills them from the player's choices.
    /// </summary>
    void BuildCard()
    {
        // The pivot decides which way the card grows as rows come and go: down from the feet in
        // front, up from above the head behind. The height of 0 is left to FitContent.
        card = RectArea.Create("Card", Transform).Pin(Vector2.Zero, new(0.5f, inFront ? 1 : 0), Vector2.Zero, new(Width, 0));
        card.GameObject.SetActive(false);
        card.GameObject.Add<PopIn>();
        card.GameObject.Add<FitContent>().Height = true;
        MenuKit.Column(card, 0, new Padding(0, 0, 8, 8));
        MenuKit.AddPlate(card, "Plate", "well", HouseStyle.Well.WithAlpha(0.92f), 0).GameObject.Add<LayoutSize>().Ignored = true;

        // The arrows of the outer lines can be touched beyond the tag. On a phone the line between them is as high as a finger needs.
        var top = Line("Colour", 48, 0, 1, step => Clicked(player => slots.ColourChange(player, step, true)));
        header = MenuKit.AddPlate(top, "Paint", "slot", Colour.White, 0);
        // Leaves room for the arrows, which are 20 wide with their middle 15 inside the edge and
        // so reach 25 inwards. Show narrows this to 8 when there are none.
        header.Area!.Stretch(30, 0, 30, 0);
        number = MenuKit.Text(header.Transform, "", 36).Fitted();
        // The right inset of 64 is the device picture's 48 plus its gap of 16.
        number.Area!.Stretch(12, 0, 64, 0);
        member = MenuKit.Label(header.Transform, "", 32, Align.Centre).Fitted();
        member.Style = member.Style with { Wrap = false, Overflow = Overflow.Ellipsis };
        member.Markup = false;
        member.Area!.Stretch(10, 0, 10, 0);
        device = Picture(header.Transform, "Device", null);
        device.Area!.Pin(new(1, 0.5f), new(1, 0.5f), new(-16, 0), new(48, 32));

        var middle = Line("Costume", KZPlataforma.EsMovil ? HouseStyle.LeastTarget : 60, 0, 0, step => Clicked(player => slots.CostumeChange(player, step)));
        costume = MenuKit.Text(middle, "", 30).Fitted();
        costume.Style = costume.Style with { LineSpacing = 0.8f };
        costume.Markup = false;
        costume.Area!.Stretch(28, 0, 28, 0);
        // Shares the row with the costume's name; Show switches on just one of the two.
        ready = MenuKit.Text(middle, "MENU_READY", 42, colour: HouseStyle.Ready).Fitted();
        ready.Area!.Stretch(10, 0, 10, 0);

        // The turn of 90 makes the left arrow 270 and the right one 90, so they point down and up.
        // The crew row is the lowest, so its touch areas reach down.
        var bottom = Line("Crew", 38, 90, -1, step => Clicked(player => slots.TeamChange(player, step)));
        crew = MenuKit.AddPlate(bottom, "Paint", "slot", Colour.White, 0);
        crew.Area!.Stretch(30, 0, 30, 0);
        crewName = MenuKit.Text(crew.Transform, "", HouseStyle.SmallestText).Fitted();
        crewName.Area!.Stretch(4, 0, 4, 0);
    }

    /// <summary>Adds a row between two arrows, which point the way that the stick is pushed.</summary>
    /// <param name="reach">The side on which fingers have room beyond the row: 1 above, -1 below.</param>
    RectArea Line(string name, float height, float turn, int reach, Action<int> step)
    {
        var line = MenuKit.Sized(RectArea.Create(name, card), height: height);
        foreach (var side in (int[])[-1, 1])
        {
            // Side -1 gives anchor 0 and side 1 gives anchor 1, each moved 15 inwards. The
            // division must stay one of floats, or both arrows would land in the middle.
            var place = RectArea.Create($"{name} {side}", line).Pin(new(0.5f + side / 2f, 0.5f), new(0.5f), new(-15 * side, 0), new(20)).GameObject;
            place.Add<HitBox>(box =>
            {
                box.Size = new Vector2(HouseStyle.LeastTarget, reach == 0 ? height : HouseStyle.LeastTarget);
                // Moves the taller box by half of its extra height, so that it ends level with the
                // row on the inner side and does not cover the next row's arrows.
                box.Offset = new Vector2(0, reach * (HouseStyle.LeastTarget - height) / 2);
            });
            EventTrigger.On(place).Add(EventKind.PointerClick, _ => step(side));
            var arrow = Picture(place.Transform, "Arrow", HouseStyle.Picture("arrow"));
            arrow.Colour = HouseStyle.Selected;
            arrow.Area!.Stretch().LocalRotation = Maths.FromEuler(0, 0, turn + (side < 0 ? 180 : 0));
            arrows.Add(place);
        }
        return line;
    }

    void BuildSign()
    {
        sign = RectArea.Create("Join sign", Transform).Pin(Vector2.Zero, new(0.5f), Vector2.Zero, new(170, 132));
        sign.GameObject.SetActive(false);
        sign.GameObject.Add<PopIn>();
        MenuKit.AddPlate(sign, "Plate", "well", HouseStyle.Well.WithAlpha(0.92f), 0);
        // Without the gamepad's picture the letter on the button looks like a key.
        Picture(sign, "Pad", Signs.Pad).Area!.Pin(new(0.5f, 1), new(1, 1), new(0, -20), new(72, 48));
        // Has no picture yet: the late frame sets it while the sign is shown, so it keeps up with
        // a change of controller.
        joinGlyph = Picture(sign, "Glyph", null);
        joinGlyph.Area!.Pin(new(0.5f, 1), new(0, 1), new(8, -14), new(60));
        // The glyph reaches 14 + 60 = 74 down from the top, so the inset of 76 keeps the words
        // below it.
        MenuKit.Text(sign, "MENU_JOIN", 38).Fitted().Area!.Stretch(8, 8, 8, 76);
    }
}
