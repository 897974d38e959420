using KZ.Platform;
using KZ.View;
using KZ.View.Controllers;

namespace KZ.UI;

/// <summary>
/// Places labels for points of the stage on a plane in front of the camera, so that they have a constant size and stay in view.
/// </summary>
public static class ViewPlane
{
    /// <summary>The part of the screen, around its centre, in which the labels stay.</summary>
    const float Inside = 0.9f;

    /// <summary>Places an object where a point appears, at a distance from the camera, and gives it the viewer's rotation.</summary>
    /// <remarks>In a headset, the object is placed at the point itself.</remarks>
    public static void Place(Transform thing, Vector3 point, float depth)
    {
        var camera = ViewController.PlayersCamera;
        var viewer = VRUtils.IsVR ? ViewController.Instance.Live()?.Anchors.Live()?.Current.Live()?.Transform : camera.Live()?.Transform;
        if (!VRUtils.IsVR && camera != null) point = Project(camera, point, depth);
        thing.SetPose(point, viewer != null ? viewer.DrawnRotation : thing.Rotation);
    }

    /// <summary>The distance from the camera of an object that was placed at a depth.</summary>
    public static float DepthOf(Transform thing, float depth) =>
        VRUtils.IsVR && ViewController.PlayersCamera.Live() is { } eye ? Math.Max(eye.WorldToView(thing.Position).Z, 1) : depth;

    /// <summary>The size in metres of a unit of a screen 1080 units high, at a distance from the camera.</summary>
    public static float MetresPerUnit(Camera camera, float depth) =>
        2 * (camera.Orthographic ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2) * depth) / 1080;

    static Vector3 Project(Camera camera, Vector3 point, float depth)
    {
        // Points beside or behind the camera move to the edge of the screen on their side.
        var ahead = camera.WorldToView(point).Z;
        if (ahead < camera.Near) point += camera.Transform.Forward * (camera.Near - ahead);
        var seen = camera.WorldToView(point);
        var reach = KZPlatformUtils.GetScreenSafeRatio() * Inside / 2;
        return camera.ViewToWorld(new Vector3(Vector2.Clamp(seen.AsVector2(), new(0.5f - reach), new(0.5f + reach)), depth));
    }
}
