using Wire;

namespace KZ.Content;

/// <summary>
/// A chain of jointed links that is drawn as one piece of yarn or cable. The host syncs each link's wear and the joints that have broken.
/// </summary>
/// <remarks>The chain only observes. Wearing down a link and breaking its joint is the job of the stage's component on that link.</remarks>
public sealed class Chain : NetworkBehaviour
{
    /// <param name="Top">The link's upper end in the body's own space; <paramref name="Bottom"/> is its lower one.</param>
    /// <param name="Health">Gives the share of the link's health that is left. Called on the host only.</param>
    public sealed record Link(Body Body, Vector3 Top, Vector3 Bottom, Func<float> Health);

    /// <summary>The bits of a joint's state: whether it has broken, and the health of the link below it.</summary>
    const byte Parted = 128, Whole = 127;

    /// <summary>The least loss of health at once that counts as a hit. Smaller losses are wear.</summary>
    const byte LeastHit = 4;

    byte[] states = [];

    /// <summary>Raised when a link has been hit, and when a joint has broken; not for what happened before this machine joined.</summary>
    public event Action<int>? Hit, Snapped;

    /// <summary>The links from the top down.</summary>
    public IReadOnlyList<Link> Links { get; private set; } = [];

    /// <summary>The joint above each link, and the one below the last. Valid on the host only.</summary>
    public IReadOnlyList<Joint> Joints { get; private set; } = [];

    /// <summary>The body that the chain carries; null for a rope.</summary>
    public Body? Deck { get; internal set; }

    /// <summary>Whether no joint has broken.</summary>
    public bool IsWhole => !states.AsSpan().ContainsAnyInRange(Parted, byte.MaxValue);

    /// <summary>Makes a chain of links that are already jointed.</summary>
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

    /// <summary>The share of a link's health that is left, from 0 to 1.</summary>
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
