/// <summary>Scrolls the wave and ripple textures of a water material.</summary>
public sealed class waterMatOffset : Component
{
    static readonly Property Broad = "_MainTex", Fine = "_DetailAlbedoMap";

    public Vector2 scrollSpeedA = new(0.5f), scrollSpeedB = new(0.5f);
    public Material? mat;
    public Vector2 offsetA, offsetB;

    protected override void OnStarted() => Scroll(0);

    protected override void OnFrame() => Scroll((float)Clock.Now);

    /// <summary>
    /// Offsets come from the total time, not from adding up frames, so the frame rate cannot make
    /// them drift: speed 0.5 gives 1.5 after 3 seconds.
    /// </summary>
    void Scroll(float seconds)
    {
        (offsetA, offsetB) = (scrollSpeedA * seconds, scrollSpeedB * seconds);
        // The offset fields are updated even without a material.
        if (mat == null) return;
        mat.SetTextureOffset(Broad, offsetA);
        mat.SetTextureOffset(Fine, offsetB);
    }
}
