using Wire;

namespace KZ.Content;

/// <summary>
/// Tells all machines whether a floe or its cracked twin is in play, also those that join late, and applies what follows from its size.
/// </summary>
/// <remarks>A session switches on all that it spawns, so the twin that is not in play switches itself off again.</remarks>
sealed class FloeState : NetworkBehaviour
{
    BuoyStageMechanics mechanics = null!;
    SimpleBuoyancy buoyancy = null!;
    Vector3[] points = [];
    bool isThere;

    public NavSurface Deck { get; set; } = null!;

    public override void OnStartServer() => GameObject.SetActive(mechanics.physicsIce != null);

    public override void OnStartClient()
    {
        if (!isServer) GameObject.SetActive(isThere);
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (initialState) writer.Write(GameObject.ActiveSelf ? Transform.LocalScale.X : 0);
        return initialState;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (!initialState) return;
        var size = reader.ReadSingle();
        var isTwin = mechanics.physicsIce == null;
        isThere = size is > 0 and <= 1;
        if (isThere) Transform.LocalScale = new Vector3(size);
        mechanics.SetHasBroken(isThere == isTwin);
        mechanics.SetSink(isTwin);
    }

    protected override void OnAttached()
    {
        mechanics = Get<BuoyStageMechanics>()!;
        buoyancy = Get<SimpleBuoyancy>()!;
        points = [.. buoyancy.points];
    }

    protected override void OnStep()
    {
        var size = Transform.LocalScale.X;
        for (var i = 0; i < points.Length; i++) buoyancy.points[i] = points[i] * size;
        buoyancy.height = Math.Max(size, 0.2f);
        Deck.Enabled = size > 0.5f && Stage.HasAuthority;
    }
}
