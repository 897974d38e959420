namespace Toybox;

/// <summary>Ambient occlusion: darkens corners and gaps, which little light of the sky reaches.</summary>
sealed class OcclusionFeature : RenderFeature
{
    public OcclusionFeature() => (Name, Place) = (Occlusion, 430);

    public override void Draw(CameraPicture picture) => picture.DrawOcclusion(FullScreen.Of("Occlusion"), FullScreen.Of("Occlude"));
}
