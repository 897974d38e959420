namespace KZ.View.Utils;

/// <summary>Moves after some objects at a steady speed, stays level, and slowly turns to where the first one heads.</summary>
public sealed class DampenedChaserCamera : Component
{
    /// <summary>Wanted headings nearer to 0 than so many degrees are turned to softly.</summary>
    const float SoftHeading = 15;

    public bool _vrOnly;
    public Transform[]? _target;
    public Vector3 _offsetPosition;
    public float _moveSpeed, _rotationSpeed = 0.3f;

    /// <summary>Degrees added to the first target's heading.</summary>
    public float _offsetRotation;

    /// <summary>The soft rate of turning; also the distance within which it eases in.</summary>
    public float _softZoneRotation = 0.05f;

    protected override void OnCreated()
    {
        if (_vrOnly && !VRUtils.IsVR || _target is null) Enabled = false;
    }

    protected override void OnLateFrame()
    {
        if (_target is null) return;
        var (sum, count, heading) = (Vector3.Zero, 0, 0f);
        foreach (var target in _target)
        {
            if (target == null) continue;
            if (count++ == 0) heading = Maths.ToEuler(target.DrawnRotation).Y;
            sum += target.DrawnPosition;
        }
        TurnTowards(heading + _offsetRotation);
        if (count > 0) MoveTowards(sum / count + _offsetPosition);
    }

    void TurnTowards(float wanted)
    {
        var heading = Transform.EulerAngles.Y;
        var turn = Maths.AngleBetween(heading, wanted);
        var tested = Math.Abs(turn) == 180 ? heading + 180 : wanted;
        var rate = Math.Abs(tested) < SoftHeading ? _softZoneRotation : _rotationSpeed;
        Transform.Rotation = Maths.FromEuler(0, heading + turn * Math.Clamp(rate * Clock.Delta, 0, 1), 0);
    }

    void MoveTowards(Vector3 wanted)
    {
        var position = Transform.Position;
        Transform.Position = Vector3.Distance(position, wanted) < _softZoneRotation
            ? Vector3.Lerp(position, wanted, Math.Min(Clock.Delta, 1))
            : Maths.MoveTowards(position, wanted, _moveSpeed * Clock.Delta);
    }
}
