using KZ;
using Skein.Environment.Fracturing;

/// <summary>Cuts its object into shards when the stage is built, and hands them hidden to the object's fracture sync.</summary>
/// <remarks>A headless host makes none.</remarks>
public sealed class Fracture : Component
{
    /// <summary>Light enough for the push of a break to move it.</summary>
    const float ShardMass = 0.1f;

    /// <summary>What is cut: a convex mesh in the object's space. Unless it is set, that of the object's first renderer.</summary>
    public Mesh? Shape;

    /// <summary>Objects with the same shape and seed break alike.</summary>
    public int Seed = 1;

    /// <summary>Made from the shape, unless the object brings its own fragments.</summary>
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
        // Its touch must decide nothing: a headless host has no shards.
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
