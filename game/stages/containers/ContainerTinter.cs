using Wire;

/// <summary>Paints a container in a pale shade of a random colour. The host chooses it, and all machines show the same.</summary>
public sealed class ContainerTinter : NetworkBehaviour
{
    const uint ColourBit = 1;
    static readonly Property BaseColour = "_BaseColor";

    /// <summary>Materials to paint, which must not be shared with other containers.</summary>
    public Material? materialA, materialB;

    public Colour[] colors = [];

    /// <summary>Offset of the random seed. Containers that start at the same time need different ones, or they look alike.</summary>
    public int seedModifier;

    Colour colour;

    /// <summary>The chosen colour; transparent before that.</summary>
    public Colour selectedColour
    {
        get => colour;
        set => SetSyncVar(value, ref colour, ColourBit, SetColour);
    }

    /// <summary>Paints the container. A fully transparent colour changes nothing.</summary>
    public void SetColour(Colour tint)
    {
        Log.Info($"Changing colour to {tint}");
        if (tint.A <= 0) return;
        materialA.Live()?.SetColour(BaseColour, tint);
        materialB.Live()?.SetColour(BaseColour, tint);
    }

    public override void PreStartClient() { }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!initialState && (syncVarDirtyBits & ColourBit) == 0) return false;
        foreach (var channel in (ReadOnlySpan<float>)[colour.R, colour.G, colour.B, colour.A]) writer.Write(channel);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (!initialState && (reader.ReadPackedUInt32() & ColourBit) == 0) return;
        var sent = new Vector4(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        if (!float.IsFinite(Vector4.Sum(sent))) return;
        colour = Vector4.Clamp(sent, Vector4.Zero, Vector4.One);
        if (!initialState) SetColour(colour);
    }

    protected override void OnStarted()
    {
        Log.Info($"Is Server true? {NetworkServer.active}");
        if (NetworkServer.active && colors.Length > 0)
        {
            // Separate dice, which leave those of the match unchanged.
            var dice = new Dice(unchecked((int)(Clock.RealNow % 1 * 1000) + seedModifier));
            var pale = dice.Pick(colors) * 0.7f + Colour.White * 0.3f;
            Log.Info($"generat colour {pale}");
            selectedColour = pale;
        }
        SetColour(selectedColour);
    }
}
