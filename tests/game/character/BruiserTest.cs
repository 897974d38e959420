using KZ.NetworkedInput;
using Tests.game.net;
using Voriz;
using Wire;

namespace Tests.game.character;

/// <summary>Bruisers on a floor, on a real host, moved by what is written into their inputs.</summary>
public abstract class BruiserTest : NetTest
{
    /// <summary>The floor's upper side lies at height 0.</summary>
    protected BruiserTest()
    {
        Physics.Parallel = false;
        Dice.Shared.Reseed(1);
        var request = Assets.Request<Template>("Player");
        new GameObject("Interactions").Add<InteractableObjectManager>();
        StartHost();
        Player = request.Result!;
        Block(new(0, -1, 0), new(60, 2, 60));
    }

    protected Template Player { get; }

    /// <summary>A piece of stage: fixed, and known to hands and feet.</summary>
    protected static GameObject Block(Vector3 centre, Vector3 size)
    {
        var block = new GameObject("Block");
        block.Transform.Position = centre;
        block.Add<BoxCollider>(box => box.Size = size);
        block.Add<InteractableObject>(record => record.interactableObjectData.targetForActors = centre.Y > 0);
        return block;
    }

    protected static Body Crate(Vector3 centre, float size = 0.6f, float mass = 18)
    {
        var crate = Block(centre, new Vector3(size));
        crate.Get<InteractableObject>()!.damageModifier = InteractableObject.Damage.Object;
        return crate.Add<Body>(body => body.Mass = mass);
    }

    /// <summary>A bruiser that faces along z, turned by so many degrees. It feels pain as usual: the grace after waking is over.</summary>
    protected Actor Bruiser(Vector3 at = default, float turn = 0, double settles = 4.2)
    {
        var made = Player.Instantiate(at, Maths.FromEuler(0, turn, 0))!;
        NetworkServer.Spawn(made);
        Seconds(settles);
        return made.Get<Actor>()!;
    }

    protected static void Hold(Actor bruiser, params ReadOnlySpan<string> inputs)
    {
        foreach (var input in inputs) bruiser.inputHandler!.SetDigitalInput(input, true);
    }

    protected static void Release(Actor bruiser, params ReadOnlySpan<string> inputs)
    {
        foreach (var input in inputs) bruiser.inputHandler!.SetDigitalInput(input, false);
    }

    protected static void Tap(Actor bruiser, string input)
    {
        Hold(bruiser, input);
        Steps(3);
        Release(bruiser, input);
        Steps(1);
    }

    /// <summary>Pushes the stick: x to the right, z away.</summary>
    protected static void Steer(Actor bruiser, float x, float z)
    {
        bruiser.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, x);
        bruiser.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, z);
    }

    /// <summary>Walks up to somebody.</summary>
    protected static void Approach(Actor bruiser, Actor other, float distance = 0.8f)
    {
        for (var i = 0; i < 200; i++)
        {
            var way = (other.bodyHandeler.Hips.Position - bruiser.bodyHandeler.Hips.Position) with { Y = 0 };
            if (way.Length() < distance) break;
            way = Vector3.Normalize(way);
            Steer(bruiser, way.X, way.Z);
            Steps(1);
        }
        Steer(bruiser, 0, 0);
    }

    protected static float Apart(Vector3 a, Vector3 b) => ((a - b) with { Y = 0 }).Length();
}
