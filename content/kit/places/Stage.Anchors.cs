using KZ.View;

namespace KZ.Content;

// Where a headset's viewer can stand.
partial class Stage
{
    const int Anchors = 3;

    /// <summary>The share of the picture, about its middle, that holds all starts, and the most that the viewer steps back for it.</summary>
    const float Inside = 0.78f, Farthest = 1.8f;

    /// <summary>The first anchor is where the camera starts; the others are its next places, or lie round the middle. They form a ring.</summary>
    void AddAnchors()
    {
        if (!VRUtils.IsVR) return;
        var ring = new GameObject("Anchors").Add<AnchorRing>(ring => ring.Carrier = carriesMiddle?.Transform).Transform;
        ring.Position = Middle + AboveMiddle;
        var anchors = new CameraAnchor[Anchors];
        for (var i = 0; i < Anchors; i++)
        {
            var anchor = anchors[i] = new GameObject($"Anchor {i + 1}", ring).Add<CameraAnchor>();
            (anchor.ID, anchor.isDefaultAnchor) = (i, i == 0);
            var offset = i < cameraOffsets.Length ? cameraOffsets[i] : Vector3.Transform(cameraOffsets[0], Maths.FromEuler(0, i * 360f / Anchors, 0));
            anchor.Transform.LocalPosition = offset * FarEnough(offset, ring.Position);
            anchor.Transform.LookAt(ring.Position);
        }
        for (var i = 0; i < Anchors; i++)
            (anchors[i].NextAnchorRef, anchors[(i + 1) % Anchors].PreviousAnchorRef) = (anchors[(i + 1) % Anchors], anchors[i]);
    }

    /// <summary>The camera moves back by itself when the crowd spreads; a viewer stays, and must have every start in sight.</summary>
    float FarEnough(Vector3 offset, Vector3 seen)
    {
        var (distance, toEye) = (offset.Length(), Quaternion.Inverse(Maths.LookRotation(-offset, Vector3.UnitY)));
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
