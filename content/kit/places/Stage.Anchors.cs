using KZ.View;

namespace KZ.Content;

// Where a headset's viewer can stand.
partial class Stage
{
    const int Anchors = 3;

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
            anchor.Transform.LocalPosition = i < angles.Length ? angles[i] : Vector3.Transform(angles[0], Maths.FromEuler(0, i * 360f / Anchors, 0));
            anchor.Transform.LookAt(ring.Position);
        }
        for (var i = 0; i < Anchors; i++)
            (anchors[i].NextAnchorRef, anchors[(i + 1) % Anchors].PreviousAnchorRef) = (anchors[(i + 1) % Anchors], anchors[i]);
    }
}
