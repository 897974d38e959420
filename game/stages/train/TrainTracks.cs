/// <summary>Sweeps the first blend shape of some meshes from 0 to 100, again and again.</summary>
public sealed class TrainTracks : Component
{
    public SkinnedRenderer?[] trackMesh = [];

    /// <summary>The weight gained in a second.</summary>
    public float trackBlendSpeed = 1;

    public float trackBlendPosition;

    protected override void OnFrame()
    {
        trackBlendPosition += Clock.Delta * trackBlendSpeed;
        if (trackBlendPosition > 100) trackBlendPosition = 0;
        foreach (var mesh in trackMesh) mesh.Live()?.SetBlend(0, trackBlendPosition);
    }
}
