using KZ;
using Skein.Environment.Fracturing;

/// <summary>Cuts an object into shards when its stage is built, and passes them, still hidden, to the object's fracture sync.</summary>
/// <remarks>A headless host has no shards.</remarks>
public sealed class Fracture : Component
{
    /// <summary>A small mass, so that the push of the break moves the shards.</summary>
    const float ShardMass = 0.1f;

    /// <summary>The shape to cut: a convex mesh in the object's local space. The default is the mesh of its first renderer.</summary>
    public Mesh? Shape;

    /// <summary>The seed of the cut. Objects with the same shape and seed break alike.</summary>
    public int Seed = 1;

    /// <summary>The finished cut. It is made from the shape, unless the object brings its own pieces.</summary>
    public FractureCut? Cut;

    GameObject? holder;

    protected override void OnLoaded()
    {
        if (Shape == null && !Application.Headless) Shape = GetInChildren<MeshRenderer>(inactive: true).Live()?.Mesh;
        if (Cut == null && Shape != null) Cut = FractureCut.Of(Shape, Seed);
    }

    protected override void OnAttached()
    {
        if (Cut == null || Get<NetFractureSync>() is not { } sync) return;
        var whole = GetInChildren<MeshRenderer>(inactive: true);
        holder = new GameObject(Name + " shards");
        holder.SetActive(false);
        holder.Transform.LocalScale = Transform.WorldScale;
        foreach (var piece in Cut.Pieces) AddShard(holder.Transform, piece, whole);
        sync.ParentCheckRef = holder;
        sync.AutoScanChildren();
    }

    protected override void OnDestroyed() => holder.Live()?.Destroy();

    static void AddShard(Transform parent, FractureCut.Piece piece, MeshRenderer? whole)
    {
        var shard = new GameObject("Shard", parent) { Layer = GameLayers.Debris };
        shard.Transform.LocalPosition = piece.Centre;
        // Contacts with shards are not reported, because a headless host has none, and they must not affect the game.
        shard.Add<MeshCollider>(hull =>
        {
            hull.Mesh = piece.Mesh;
            hull.Convex = true;
            hull.Reported = false;
        });
        shard.Add<Body>(static body =>
        {
            body.Mass = ShardMass;
            body.SpinLimit = 14;
            body.SpinDrag = 0.5f;
            body.Bounciness = 0.2f;
        });
        var look = new GameObject("Look", shard.Transform).Add<MeshRenderer>(look => look.Mesh = piece.Mesh);
        if (whole != null) (look.SharedMaterial, look.CastsShadows) = (whole.SharedMaterial, whole.CastsShadows);
        shard.Add<Shard>().Look = look.Transform;
    }
}
