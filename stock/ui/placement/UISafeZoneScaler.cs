using KZ.Platform;

namespace KZ.View.UI;

/// <summary>Scales a rectangle of a fixed size until it just fits.</summary>
public sealed class UISafeZoneScaler : UISafeZone
{
    public Vector2 _targetSize = new(1920, 1080);

    protected override void Fit(RectArea target, RectArea parent)
    {
        var room = KZPlatformUtils.GetScreenSafeRatio() * parent.Size / _targetSize;
        target.Size = _targetSize;
        target.LocalScale = new Vector3(Math.Min(room.X, room.Y));
    }
}
