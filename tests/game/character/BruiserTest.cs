using KZ.Content;
using Tests.Net;
using Voriz;
using Wire;

namespace Tests.Character;

/// <summary>Bruisers on a floor, on a real host, moved by what is written into their inputs.</summary>
public abstract class BruiserTest : NetTest
{
    readonly Template player;

    protected BruiserTest()
    {
        Physics.Parallel = false;
        Dice.Shared.Reseed(1);
        Catalogue.Register();
        var request = Assets.Request<Template>("Player");
        new GameObject("Interactions").Add<InteractableObjectManager>();
        new GameObject("Audio").Add<Audio.AudioController>();
        StartHost();
        player = request.Result!;
        Block(new(0, -1, 0), new(100, 2, 100));
    }

    /// <summary>A piece of stage: fixed, and known to hands and feet.</summary>
    protected static GameObject Block(Vector3 centre, Vector3 size)
    {
        var block = new GameObject("Block");
        block.Transform.Position = centre;
        block.Add<BoxCollider>(box => box.Size = size);
        block.Add<InteractableObject>(record => record.interactableObjectData.targetForActors = centre.Y > 0);
        return block;
    }

    /// <summary>A bruiser that faces along z and stands still.</summary>
    protected Actor Bruiser(Vector3 at = default)
    {
        var made = player.Instantiate(at)!;
        NetworkServer.Spawn(made);
        Seconds(0.5);
        return made.Get<Actor>()!;
    }

    protected static void Press(Actor bruiser, string input, double seconds)
    {
        bruiser.inputHandler!.SetDigitalInput(input, true);
        Seconds(seconds);
        bruiser.inputHandler.SetDigitalInput(input, false);
        Steps(1);
    }

    protected static void Steer(Actor bruiser, float x, float z)
    {
        bruiser.inputHandler!.SetAnalogueInput("HoriMove", x);
        bruiser.inputHandler.SetAnalogueInput("VertMove", z);
    }

    /// <summary>How far its ball gets in a second.</summary>
    protected static float Speed(Actor bruiser)
    {
        var from = bruiser.bodyHandeler.Ball.Position;
        Seconds(1);
        return ((bruiser.bodyHandeler.Ball.Position - from) with { Y = 0 }).Length();
    }
}
