namespace Toybox;

/// <summary>Draws the haze over the opaque things.</summary>
sealed class HazeFeature : RenderFeature
{
    public HazeFeature() => (Name, Place) = ("Fog", 442);

    public override void Draw(CameraPicture picture) => picture.Draw(FullScreen.Of("Haze"));
}
