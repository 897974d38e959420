namespace Toybox;

/// <summary>Darkens corners and gaps, where little of the sky gets in.</summary>
sealed class OcclusionFeature : RenderFeature
{
    public OcclusionFeature() => (Name, Place) = (Occlusion, 430);

    public override void Draw(CameraPicture picture) => picture.DrawShade(FullScreen.Of("Occlusion"), FullScreen.Of("Occlude"));
}
