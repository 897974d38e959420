/*
 * Builds a lit floor and starts a local network host for scenes with living actors. Build runs
 * Host, which calls the subclass's Cast once the local client is ready; Cast then places actors
 * through Bruiser. Ready holds the picture back until Cast has returned and no actor is still
 * changing costume.
 */
using Costumes;
using KZ.Content;
using KZ.Core;
using Skein.Contexts;
using Voriz;
using Wire;

namespace KZ.Show;

/// <summary>Living bruisers on a bare floor, on a host without a match.</summary>
public abstract class LiveRow : FittingRoom
{
    /// <summary>
    /// Needed because the test for changing costumes also passes while there are no actors at all.
    /// </summary>
    bool cast;

    public override bool Ready => base.Ready && cast && !Actor.CachedActors.Any(static actor => actor.CostumeCompRef!.IsChanging);

    public override void Build()
    {
        Sun(new Colour(1, 0.95f, 0.86f), 1.6f);
        var floor = new GameObject("Floor");
        // The box is 1 high, so its top lies at y 0.
        floor.Transform.Position = new Vector3(0, -0.5f, 0);
        floor.Add<BoxCollider>(static box => box.Size = new Vector3(60, 1, 60));
        floor.Add<InteractableObject>(static record => record.interactableObjectData.targetForActors = false);
        floor.Add<MeshRenderer>(static look => (look.Mesh, look.SharedMaterial) = (MeshKit.Box(60, 1, 60), Material.Lit(new(0.56f, 0.5f, 0.42f))));
        new GameObject("Interactions").Add<InteractableObjectManager>();
        Global.Instance.Run(Host());
    }

    /// <summary>Brings the bruisers on, once the host runs.</summary>
    protected abstract void Cast();

    /// <summary>A bruiser that faces the viewer, or turns away by "-turn" degrees.</summary>
    protected Actor Bruiser(Vector3 at, string preset, Colour skin, Colour cloth, bool computer = false)
    {
        var pool = CostumePool.I!;
        var actor = pool.BruiserResources!.GetData<Template>("Player")!.Instantiate(at, Maths.FromEuler(0, 180 + Number("-turn", 15), 0))!
            .Get<Actor>()!;
        // Control is handed to the computer before the spawn below, so the actor is never on the
        // network as a player's.
        if (computer) (actor.ControlledBy, actor.IsAI) = (Actor.ControlledTypes.AI, true);
        // Needs the running host, so Bruiser may be called from Cast on, but not from Build.
        NetworkServer.Spawn(actor.GameObject);
        (actor.primaryColor, actor.CostumeColor) = (skin, cloth);
        actor.CostumeCompRef!.SetCostumeSeq(pool.m_CostumePresetDatabase!.GetCostumeByPresetName(preset)!);
        return actor;
    }

    IEnumerator<Wait> Host()
    {
        yield return Wait.NextFrame;
        NetMemberContext.LocalHostedGame = true;
        LocalGame.NoMatch();
        Global.Instance.WireManager!.LaunchHost();
        // Spawning has to wait for both the local client and a ready client scene.
        yield return Wait.Until(static () => NetworkServer.localClientActive && ClientScene.ready);
        Cast();
        cast = true;
    }
}
