using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Darkens corners and gaps, where little of the sky gets in.</summary>
sealed class OcclusionFeature : RenderFeature
{
    readonly Surface half = new(InternalFormat.RG16f);

    public OcclusionFeature() => (Name, Place) = ("SSAO", 430);

    public override void Draw(CameraPicture picture) => picture.Draw(FullScreen.Of("Occlusion"), half, 2, FullScreen.Of("Occlude"));
}
