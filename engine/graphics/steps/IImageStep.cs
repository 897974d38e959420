namespace Toybox;

/// <summary>A component on a camera's object that changes the finished picture: fades and the like. Overlays come after it.</summary>
public interface IImageStep
{
    void Draw(CameraPicture picture);
}
