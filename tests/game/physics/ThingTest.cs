using KZ.Content;
using Skein.Components;
using Tests.game.character;
using Wire;

namespace Tests.game.physics;

/// <summary>A floor on a real host, with what a stage gives its things. The round has not started.</summary>
public abstract class ThingTest : BruiserTest
{
    protected ThingTest() => Stand(static () =>
    {
        StageThings.AddToStage();
        return true;
    });

    /// <summary>Runs a recipe and spawns what it has made, as a stage's load does.</summary>
    protected static T Stand<T>(Func<T> recipe)
    {
        T made = default!;
        var key = $"Things {Scenes.All.Count()}";
        Scenes.Register(key, () => made = recipe());
        var load = Scenes.Load(key, LoadMode.Additive);
        Until(() => load.Done);
        NetworkServer.SpawnObjects();
        Frames(2);
        return made;
    }

    protected static void StartRound() => NetRoundOrganiser.Instance!.InvokeOnGameStart();

    protected static GameObject At(GameObject thing, float x, float y, float z)
    {
        thing.Transform.Position = new Vector3(x, y, z);
        return thing;
    }

    /// <summary>A loose box that hands and feet know.</summary>
    protected static GameObject Piece(Vector3 centre, Vector3 size, float mass = 30) =>
        Block(centre, size).Add<Body>(body => body.Mass = mass).GameObject;
}
