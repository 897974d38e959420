/// <summary>Animates the first blend shape of some meshes from 0 to 100 in a loop.</summary>
public sealed class TrainTracks : Component
{
    public SkinnedRenderer?[] trackMesh = [];

    /// <summary>Change of the blend weight in a second.</summary>
    public float trackBlendSpeed = 1;

    public float trackBlendPosition;

    protected override void OnFrame()
    {
        trackBlendPosition += Clock.Delta * trackBlendSpeed;
        if (trackBlendPosition > 100) trackBlendPosition = 0;
        foreach (var mesh in trackMesh) mesh.Live()?.SetBlend(0, trackBlendPosition);
    }
}
