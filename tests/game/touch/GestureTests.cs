/*
 * Plays a bruiser with simulated thumbs and compares the moves it makes with the expected ones, at
 * 30 and at 120 frames a second. Begin has to run first: it starts the match, switches to the
 * simplified layout and creates the fingers and the watcher that the helpers share. Does then
 * clears the watcher, runs a gesture, waits and returns the moves seen. Press and Slide are the
 * gestures, and Wait turns their seconds into frames.
 */
using KZ.App;
using KZ.MobileControls;
using KZ.Objetos;
using Voriz;

namespace Tests.game.touch;

/// <summary>A bruiser's moves when thumbs play it with the three large buttons.</summary>
public sealed class GestureTests : GameTest
{
    Fingers fingers = null!;
    Watcher watcher = null!;

    public GestureTests() : base(GameStart.WithoutMenu("-headless", "-mobile")) => Pair(new Touchscreen());

    static MobileTouchControls Controls => MobileTouchControls.Instance!;
    static Vector2 Hands => At(Controls.simpleManos!);
    static Vector2 Hit => At(Controls.simpleGolpe!);
    static Vector2 Jump => At(Controls.simpleSaltar!);

    [Theory]
    [InlineData(30)]
    [InlineData(120)]
    public void Taps_holds_and_slides_are_moves_at_any_frame_rate(int rate)
    {
        Begin(rate);
        // The arms take turns.
        Assert.Equal("rightPunch", Does(() => Press(Hands, 0.1)));
        Assert.Equal("leftPunch", Does(() => Press(Hands, 0.1)));
        // Time alone separates the moves of a button: 0.1 s on Hands punches and 0.6 s grabs with
        // both arms.
        Assert.Equal("leftGrab rightGrab", Does(() => Press(Hands, 0.6)));
        Assert.Equal("kick", Does(() => Press(Hit, 0.1)));
        Assert.Equal("headbutt", Does(() => Press(Hit, 0.4)));
        Assert.Equal("jump", Does(() => Press(Jump, 0.1)));
        Assert.Equal("lies", Does(() => Press(Jump, 1.2)));

        // Two thumbs.
        Assert.Equal("jump leftGrab rightGrab", Does(() =>
        {
            fingers.Down(Hands);
            Wait(0.4);
            // The first thumb stays down on Hands while the second jumps, so the grab has to
            // survive the other touch.
            Press(Jump, 0.3, finger: 1);
            fingers.Up();
        }));

        // A single thumb that slides from button to button.
        Assert.Equal("headbutt leftGrab rightGrab", Does(() => Slide(Hands, Hit)));
        Assert.Equal("headbutt leftGrab rightGrab", Does(() => Slide(Hit, Hands)));
        Assert.Equal("leftGrab lift rightGrab", Does(() => Slide(Hands, Hands + new Vector2(-110, 150))));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(120)]
    public void One_thumb_holds_on_and_climbs_a_wall_twice_as_high_as_the_bruiser(int rate)
    {
        Begin(rate);
        var hips = watcher.Bruiser.bodyHandeler.Hips;
        var ahead = Vector3.Normalize(Camera.Main!.Transform.Forward with { Y = 0 });
        // The hips are taken to be 0.65 above the floor, which gives a base for all heights below.
        var floor = hips.Position.Y - 0.65f;
        var wall = new GameObject("Wall");
        wall.Transform.Position = (hips.Position + ahead * 3.2f) with { Y = floor + 1.5f };
        wall.Transform.Forward = ahead;
        // The box is 3 high with its centre 1.5 above the floor, so its rim is at 3. It is 5 deep
        // and centred 3.2 ahead, which puts its near face 0.7 from the hips.
        wall.Add<BoxCollider>(static box => box.Size = new Vector3(6, 3, 5));
        wall.Add<InteractableObject>(static record => record.interactableObjectData.targetForActors = true);

        var stick = At(Controls.stick!);
        fingers.Down(stick, 1);
        // Finger 1 keeps the stick pushed for the whole climb; finger 0 does everything else
        // without being lifted.
        fingers.Down(stick + new Vector2(0, 200), 1);
        Wait(0.3);
        fingers.Down(Hands);
        // A bruiser that still hangs from the rim has its hips below it.
        const float onTop = 3.2f;
        // Each pull slides the thumb from Hands to Jump and back. Four pulls are the limit, and
        // the loop ends early once the hips are above the rim.
        for (var pull = 0; pull < 4 && hips.Position.Y < floor + onTop; pull++)
        {
            fingers.Down(Jump);
            Wait(0.3);
            fingers.Down(Hands);
            Wait(0.4);
        }
        Assert.True(hips.Position.Y > floor + onTop, $"it is {hips.Position.Y - floor} m up");
    }

    void Begin(int rate)
    {
        Play();
        // The shield would take the right arm.
        Find.First<KZEscudoCapitan>()!.GameObject.Destroy();
        // Wait reads the frame length from here, so the fingers must exist before the first wait.
        fingers = new Fingers { FrameLength = 1.0 / rate };
        watcher = new GameObject("Watcher").Add<Watcher>(watcher => watcher.Bruiser = Actor.CachedActors.Single());
        var layout = TouchControlsLayout.Capture(Controls);
        layout.simplified = true;
        layout.ApplyTo(Controls, showHidden: false);
        Wait(2);
    }

    string Does(Action thumbs)
    {
        watcher.Seen.Clear();
        // A jump is judged against this height, so it is measured anew before each gesture.
        watcher.Height = watcher.Bruiser.bodyHandeler.Hips.Position.Y;
        thumbs();
        // The extra second catches moves that begin only after the thumb is lifted, and lets the
        // bruiser settle.
        Wait(1);
        return string.Join(' ', watcher.Seen);
    }

    void Press(Vector2 at, double seconds, int finger = 0)
    {
        fingers.Down(at, finger);
        Wait(seconds);
        fingers.Up(finger);
    }

    void Slide(Vector2 from, Vector2 to)
    {
        fingers.Down(from);
        Wait(0.05);
        fingers.Down(to);
        Wait(0.5);
        fingers.Up();
    }

    /// <summary>
    /// Rounds to whole frames: 0.1 s is 3 frames at a rate of 30 and 12 at 120.
    /// </summary>
    void Wait(double seconds) => Frames((int)Math.Round(seconds / fingers.FrameLength), fingers.FrameLength);

    /// <summary>
    /// The namespace is spelled out because Hands alone means the button position in this class.
    /// </summary>
    static Vector2 At(Component button) => Tests.Hands.OnScreen(button).Centre;

    /// <summary>Notes the moves of a bruiser.</summary>
    sealed class Watcher : Component
    {
        public Actor Bruiser = null!;
        public float Height;
        /// <summary>
        /// A set names a move once however many steps it lasts. Its ordinal order also means that
        /// the text from Does is alphabetical and says nothing about which move came first.
        /// </summary>
        public readonly SortedSet<string> Seen = new(StringComparer.Ordinal);

        protected override void OnStep()
        {
            var does = Bruiser.controlHandeler;
            Note("leftPunch", does.leftPunch);
            Note("rightPunch", does.rightPunch);
            Note("leftGrab", does.leftGrab);
            Note("rightGrab", does.rightGrab);
            Note("kick", does.leftKick || does.rightKick);
            Note("headbutt", does.headbutt);
            // No flag is read for a jump; the hips must rise more than 0.3 above the height noted
            // before the gesture.
            Note("jump", Bruiser.bodyHandeler.Hips.Position.Y > Height + 0.3f);
            Note("lies", does.kickDuck);
            Note("lift", does.lift);
        }

        void Note(string move, bool now)
        {
            if (now) Seen.Add(move);
        }
    }
}
