using KZ.Platform;
using KZ.View;
using KZ.View.Controllers;

namespace KZ.UI;

/// <summary>Places what belongs to a point of the stage on a plane before the camera, so that it has one size and stays in view.</summary>
public static class ViewPlane
{
    /// <summary>The share of the picture, about its middle, that nothing leaves.</summary>
    const float Inside = 0.9f;

    /// <summary>Puts an object where a point is seen, so many metres before the camera, and turns it as the viewer is turned.</summary>
    /// <remarks>In a headset it stands at the point itself.</remarks>
    public static void Place(Transform thing, Vector3 point, float depth)
    {
        var camera = ViewController.Eye;
        var viewer = VRUtils.IsVR ? ViewController.Instance.Live()?.Anchors.Live()?.Current.Live()?.Transform : camera.Live()?.Transform;
        if (!VRUtils.IsVR && camera != null) point = Project(camera, point, depth);
        thing.SetPose(point, viewer != null ? viewer.DrawnRotation : thing.Rotation);
    }

    /// <summary>How far before the camera a thing stands that has been placed so deep.</summary>
    public static float DepthOf(Transform thing, float depth) =>
        VRUtils.IsVR && ViewController.Eye.Live() is { } eye ? Math.Max(eye.WorldToView(thing.Position).Z, 1) : depth;

    /// <summary>The metres that one unit of a picture 1080 units high covers so far before a camera.</summary>
    public static float MetresPerUnit(Camera camera, float depth) =>
        2 * (camera.Orthographic ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2) * depth) / 1080;

    static Vector3 Project(Camera camera, Vector3 point, float depth)
    {
        // What lies beside or behind the camera goes to the edge on its own side.
        var ahead = camera.WorldToView(point).Z;
        if (ahead < camera.Near) point += camera.Transform.Forward * (camera.Near - ahead);
        var seen = camera.WorldToView(point);
        var reach = KZPlatformUtils.GetScreenSafeRatio() * Inside / 2;
        return camera.ViewToWorld(new Vector3(Vector2.Clamp(seen.AsVector2(), new(0.5f - reach), new(0.5f + reach)), depth));
    }
}
