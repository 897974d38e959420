/*
 * Hosts a local game and spawns eight bruisers from the player template, at the places that
 * Poses.PlaceOf also gives to the belt, the post and the wall. The first just stands; each of the
 * others gets a coroutine that works its input handler as a player would. Play starts them after
 * the host is ready, and from there they run side by side, tied together only where the carrier
 * waits for the sleeper.
 */
using KZ.Content;
using KZ.Core;
using KZ.NetworkedInput;
using Skein.Contexts;
using Voriz;
using Wire;

namespace KZ.Show;

/// <summary>Makes the bruisers of the poses and presses their buttons, over and over.</summary>
public sealed class PosesTroupe : Component
{
    /// <summary>
    /// One colour for each place from 0 to 6; the second bruiser at place 4 passes an index of its
    /// own.
    /// </summary>
    static readonly string[] Colours = ["F5502C", "FFB81F", "A5D42A", "1FC3DB", "3A6BF0", "9B4DF2", "F55CA8"];

    Template player = null!;

    protected override void OnStarted() => Run(Play());

    IEnumerator<Wait> Play()
    {
        var request = Assets.Request<Template>("Player");
        NetMemberContext.LocalHostedGame = true;
        LocalGame.NoMatch();
        Global.Instance.WireManager!.LaunchHost();
        // Spawning needs a running server and a loaded template, so nothing is made before all
        // three hold.
        yield return Wait.Until(() => NetworkServer.localClientActive && ClientScene.ready && request.Done);
        player = request.Result!;

        Make(0);
        Run(Sprint(Make(1, away: true)));
        Run(Hop(Make(2)));
        Run(Box(Make(3, turn: 90)));
        // Made before its carrier, who needs it as a target.
        var sleeper = Make(4, aside: 0.3f, colour: 1);
        Run(Sleep(sleeper));
        Run(Carry(Make(4, aside: -0.7f, turn: 90), sleeper));
        Run(Hang(Make(5, away: true)));
        Run(Sleep(Make(6)));
    }

    /// <summary>
    /// A given turn wins over away. Without either the bruiser faces the camera at 180 degrees;
    /// away means 0, towards the wall.
    /// </summary>
    Actor Make(int place, bool away = false, float aside = 0, float? turn = null, int? colour = null)
    {
        var at = new Vector3(Poses.PlaceOf(place) + aside, 0.05f, 0);
        var made = player.Instantiate(at, Maths.FromEuler(0, turn ?? (away ? 0 : 180), 0))!;
        NetworkServer.Spawn(made);
        var actor = made.Get<Actor>()!;
        actor.primaryColor = Colour.FromHex(Colours[colour ?? place])!.Value;
        return actor;
    }

    /// <summary>
    /// A button stays down until it is released by a second call, so a press alone means holding
    /// it.
    /// </summary>
    static void Press(Actor actor, string button, bool down = true) => actor.inputHandler!.SetDigitalInput(button, down);

    static IEnumerator<Wait> Sprint(Actor actor)
    {
        Press(actor, InputState.INPUT_RUN);
        while (true)
        {
            // Keeps to the middle of the belt.
            var off = actor.bodyHandeler.Ball.Position - new Vector3(Poses.PlaceOf(1), 0, 0);
            // Steers back in proportion to the drift: 0.3 m to the right gives -0.3.
            actor.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, -off.X);
            // The belt carries towards plus z and the runner works against it. Once he is 0.6 m
            // ahead of the middle he lets go, and the belt takes him back.
            actor.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, off.Z > -0.6f ? -1 : 0);
            yield return Wait.NextFrame;
        }
    }

    static IEnumerator<Wait> Hop(Actor actor)
    {
        while (true)
        {
            yield return 0.6f;
            Press(actor, InputState.INPUT_JUMP);
            yield return 0.1f;
            Press(actor, InputState.INPUT_JUMP, false);
            yield return 0.7f;
        }
    }

    static IEnumerator<Wait> Box(Actor actor)
    {
        // Starts with the right hand and changes sides after each tap, about one a second.
        for (var left = false; ; left = !left)
        {
            yield return 0.9f;
            var hand = left ? InputState.INPUT_GRAB_LEFT : InputState.INPUT_GRAB_RIGHT;
            Press(actor, hand);
            yield return 0.08f;
            Press(actor, hand, false);
        }
    }

    /// <summary>Picks up who lies there.</summary>
    static IEnumerator<Wait> Carry(Actor actor, Actor sleeper)
    {
        yield return Wait.Until(() => sleeper.IsLimp);
        // Leaves the sleeper time to come to rest after going limp.
        yield return 1;
        Press(actor, InputState.INPUT_GRAB_LEFT);
        Press(actor, InputState.INPUT_GRAB_RIGHT);
        var body = actor.bodyHandeler;
        // Both hands must hold before the lift. The grab buttons stay down all the while, and the
        // way is worked out anew in each frame because the sleeper can move.
        while (body.leftGrabJoint == null || body.rightGrabJoint == null)
        {
            var way = (sleeper.bodyHandeler.Chest.Position - body.Hips.Position) with { Y = 0 };
            // Within 0.4 m the stick is let go, as the direction of so short a way would flip
            // about.
            way = way.Length() > 0.4f ? Maths.Direction(way) : default;
            actor.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
            actor.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Z);
            yield return Wait.NextFrame;
        }
        actor.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, 0);
        actor.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, 0);
        Press(actor, InputState.INPUT_LIFT);
    }

    static IEnumerator<Wait> Hang(Actor actor)
    {
        yield return 0.5f;
        Press(actor, InputState.INPUT_JUMP);
        // Pushes towards the wall during the jump, so that the hands, closed from 0.08 s on, meet
        // its edge. The push ends a second later, but the grab stays.
        actor.inputHandler!.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, 1);
        yield return 0.08f;
        Press(actor, InputState.INPUT_JUMP, false);
        Press(actor, InputState.INPUT_GRAB_LEFT);
        Press(actor, InputState.INPUT_GRAB_RIGHT);
        yield return 1;
        actor.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, 0);
    }

    static IEnumerator<Wait> Sleep(Actor actor)
    {
        while (true)
        {
            yield return 0.5f;
            // Looks twice a second and strikes only who is awake, so a bruiser who comes round is
            // soon down again.
            if (!actor.IsLimp) actor.statusHandeler.AddDamage(InteractableObject.Damage.Knockout, 1000, null);
        }
    }
}
