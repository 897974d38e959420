/*
 * Follows key presses through the driver into the input state of a spawned bruiser. The
 * constructor pairs the keyboard, spawns a player for the first connection and runs two steps
 * before any test begins. Each test then sets the keys with Keys and reads the result through Move
 * or the input handler.
 */
using KZ.NetworkedInput;
using Tests.game.character;
using Voriz;
using Wire;

namespace Tests.game.input;

/// <summary>From the keys of one player to the inputs of a bruiser.</summary>
public sealed class InputDriverTests : BruiserTest
{
    readonly Keyboard keys = new();
    readonly Actor bruiser;

    public InputDriverTests()
    {
        Pair(keys);
        var made = Player.Instantiate(default, Quaternion.Identity)!;
        NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], made, 0);
        bruiser = made.Get<Actor>()!;
        Steps(2);
    }

    (float X, float Z) Move => (bruiser.inputHandler!.GetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT),
        bruiser.inputHandler.GetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT));

    /// <summary>The keys that are down from now on.</summary>
    void Keys(params Key[] down)
    {
        // The new state replaces the old one, so keys that are not named are let go, and no names
        // at all means none is down.
        keys.Queue(down);
        Frames(2);
    }

    [Fact]
    public void Movement_is_relative_to_the_camera()
    {
        Keys(Key.D);
        Assert.Equal((1, 0), Move);

        var camera = Camera.Main!;
        // The view is tilted down by 45 degrees. Only the level part of the direction counts, 1/√2
        // or 0.707, and sideways movement is shortened by the same factor.
        camera.Transform.Forward = new Vector3(0, -1, 1);
        Keys(Key.W);
        Close((0, 0.707f), Move);
        Keys(Key.D);
        Close((0.707f, 0), Move);

        // Looking along X turns "forward" into movement on X, so W now fills the first number.
        camera.Transform.Forward = Vector3.UnitX;
        Keys(Key.W);
        Close((1, 0), Move);
        Keys();
        Assert.Equal((0, 0), Move);
    }

    [Fact]
    public void A_bruiser_spawned_before_its_user_exists_has_a_driver_and_can_be_handed_to_one()
    {
        var spawned = 0;
        InputState.OnLocalPlayerSpawned += () => spawned++;
        var made = Player.Instantiate(new Vector3(3, 0, 0))!;
        NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], made, 5);
        Steps(2);
        Assert.True(spawned > 0);

        var late = made.Get<Actor>()!;
        // Number 5 had no user behind it. Setting the ID to 0 hands the bruiser to the user of the
        // keyboard, whose shift key must then reach it.
        late.controllerID = 0;
        Keys(Key.LeftShift);
        Assert.True(late.inputHandler!.GetDigitalInput(InputState.INPUT_LIFT));
    }

    static void Close((float X, float Z) expected, (float X, float Z) actual)
    {
        Assert.Equal(expected.X, actual.X, 0.01f);
        Assert.Equal(expected.Z, actual.Z, 0.01f);
    }
}
