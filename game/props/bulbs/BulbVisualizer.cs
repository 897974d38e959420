/// <summary>Flashes eight bulbs to the music, one for each frequency band of the <see cref="AudioReader"/>.</summary>
public sealed class BulbVisualizer : Component
{
    const float Period = 0.025f, Fading = 0.02f;
    static readonly Property Emission = "_EmissionColor", BaseColour = "_BaseColor";

    public Material[] bulbMaterials = [];
    public float brightnessMultiplier = 1;

    /// <summary>Band levels above which a bulb flashes, and above which it also takes the next colour.</summary>
    public float flashTrigger = 2.2f, colourTrigger = 2.8f;

    /// <summary>Reads the smoothed bands, whose peaks fall slowly.</summary>
    public bool useBuffer;

    public Colour[] colors = [];

    readonly int[] colorIndex = new int[AudioReader.k_bandCount];

    public void BulbUpdate()
    {
        var bands = useBuffer ? AudioReader.bandBuffer : AudioReader.freqBand;
        for (var i = 0; i < Math.Min(bands.Length, bulbMaterials.Length) && colors.Length > 0; i++)
        {
            if (bands[i] > flashTrigger) Flash(i, bands[i]);
            else Fade(bulbMaterials[i]);
        }
    }

    protected override void OnStarted() => Repeat(BulbUpdate, 0, Period);

    static void Fade(Material bulb)
    {
        bulb.SetColour(Emission, Dimmed(bulb.GetColour(Emission), new Vector4(0.25f, 0.25f, 0.25f, 1)));
        bulb.SetColour(BaseColour, Dimmed(bulb.GetColour(BaseColour), new Vector4(0, 0, 0, 0.5f)));

        static Vector4 Dimmed(Vector4 colour, Vector4 least) => Vector4.Clamp(colour - new Vector4(Fading), least, Vector4.One);
    }

    void Flash(int bulb, float level)
    {
        if (level > colourTrigger) colorIndex[bulb] = (colorIndex[bulb] + 1) % colors.Length;
        var colour = colors[colorIndex[bulb]];
        bulbMaterials[bulb].SetColour(Emission, colour * (level * brightnessMultiplier));
        bulbMaterials[bulb].SetColour(BaseColour, colour);
    }
}
