using KZ.View;

namespace KZ.Content;

// Places where the viewer with a headset can stand.
partial class Stage
{
    const int Anchors = 3;

    /// <summary>
    /// The share of the field of view that must hold all starts, and the most by which the viewer's distance is multiplied for it.
    /// </summary>
    const float Inside = 0.78f, Farthest = 1.8f;

    /// <summary>
    /// Adds a ring of anchors. The first is the camera's usual place; the others are its further places, or lie round the middle.
    /// </summary>
    void AddAnchors()
    {
        if (!VRUtils.IsVR) return;
        var ring = new GameObject("Anchors").Add<AnchorRing>(ring => ring.Carrier = carriesMiddle?.Transform).Transform;
        ring.Position = Middle + AboveMiddle;
        var anchors = new CameraAnchor[Anchors];
        for (var i = 0; i < Anchors; i++)
        {
            var anchor = anchors[i] = new GameObject($"Anchor {i + 1}", ring).Add<CameraAnchor>();
            anchor.ID = i;
            anchor.isDefaultAnchor = i == 0;
            var offset = i < cameraOffsets.Length ? cameraOffsets[i] : Vector3.Transform(cameraOffsets[0], Maths.FromEuler(0, i * 360f / Anchors, 0));
            anchor.Transform.LocalPosition = offset * FarEnough(offset, ring.Position);
            anchor.Transform.LookAt(ring.Position);
        }
        for (var i = 0; i < Anchors; i++)
            (anchors[i].NextAnchorRef, anchors[(i + 1) % Anchors].PreviousAnchorRef) = (anchors[(i + 1) % Anchors], anchors[i]);
    }

    /// <summary>
    /// The factor for an anchor's distance at which every start is in view. A viewer does not move back like the camera when the bruisers
    /// spread.
    /// </summary>
    float FarEnough(Vector3 offset, Vector3 seen)
    {
        var distance = offset.Length();
        var toEye = Quaternion.Inverse(Maths.LookRotation(-offset, Vector3.UnitY));
        var high = MathF.Tan(Headsets.FieldOfView / 2 * Maths.ToRadians) * Inside;
        var needed = distance;
        foreach (var start in StartPoints)
        {
            var at = Vector3.Transform(start.Transform.Position - seen, toEye);
            needed = Math.Max(needed, Math.Max(MathF.Abs(at.Y), MathF.Abs(at.X) * 9 / 16) / high - at.Z);
        }
        return Math.Min(needed / distance, Farthest);
    }
}
