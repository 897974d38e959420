using Wire;

namespace KZ.Content;

/// <summary>Jointed links that are seen as one piece of yarn or cable. The host says how worn each is, and where it has parted.</summary>
/// <remarks>It only watches: what wears a link down and lets it go is the stage's component on that link.</remarks>
public sealed class Chain : NetworkBehaviour
{
    /// <param name="Top">Its two ends, in the body's own space.</param>
    /// <param name="Health">On the host: the share of its health that is left.</param>
    public sealed record Link(Body Body, Vector3 Top, Vector3 Bottom, Func<float> Health);

    /// <summary>A byte for each tie: whether it has parted, and the health of the link below it.</summary>
    const byte Parted = 128, Whole = 127;

    /// <summary>A link that loses less at once is only rubbed, not hit.</summary>
    const byte LeastHit = 4;

    byte[] states = [];

    /// <summary>A link has been hit; a tie has parted. Neither is raised for what happened before this machine joined.</summary>
    public event Action<int>? Hit, Snapped;

    /// <summary>From the top down.</summary>
    public IReadOnlyList<Link> Links { get; private set; } = [];

    /// <summary>The joint above each link, and the one below the last. They mean something only on the host.</summary>
    public IReadOnlyList<Joint> Joints { get; private set; } = [];

    /// <summary>The ground that it carries; null for a rope.</summary>
    public Body? Deck { get; internal set; }

    /// <summary>It has parted nowhere.</summary>
    public bool IsWhole => !states.AsSpan().ContainsAnyInRange(Parted, byte.MaxValue);

    /// <summary>Makes a chain of links that are jointed already.</summary>
    public static Chain Of(Link[] links, Joint[] ties, Strand strand)
    {
        var chain = new GameObject("Chain").Add<Chain>(made =>
        {
            made.Links = links;
            made.Joints = ties;
            made.states = [.. Enumerable.Repeat(Whole, ties.Length)];
        });
        if (!Application.Headless) ChainLook.Add(chain, strand);
        return chain;
    }

    /// <summary>The share of a link's health that is left.</summary>
    public float HealthOf(int link) => (states[link] & Whole) / (float)Whole;

    public bool HasParted(int tie) => states[tie] >= Parted;

    public override float GetNetworkSendInterval() => 0;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        foreach (var state in states) writer.Write(state);
        return initialState || syncVarDirtyBits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        for (var i = 0; i < states.Length; i++)
        {
            if (initialState) states[i] = reader.ReadByte();
            else Set(i, reader.ReadByte());
        }
    }

    protected override void OnStep()
    {
        for (var i = 0; isServer && i < states.Length; i++)
        {
            var health = i < Links.Count ? Math.Clamp(Links[i].Health(), 0, 1) : 1;
            Set(i, (byte)((int)MathF.Ceiling(health * Whole) | (Joints[i] == null ? Parted : 0)));
        }
    }

    void Set(int i, byte state)
    {
        var before = states[i];
        SetSyncVar(state, ref states[i], 1);
        if (state >= Parted && before < Parted) Snapped?.Invoke(i);
        else if ((state & Whole) > 0 && (before & Whole) - (state & Whole) >= LeastHit) Hit?.Invoke(i);
    }
}
