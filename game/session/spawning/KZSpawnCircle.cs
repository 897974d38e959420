using Skein.Utils;

namespace KZ.Networking.Utils.Spawn;

/// <summary>A spawn point that spreads all participants evenly around a centre, or along an arc.</summary>
public sealed class KZSpawnCircle : KZMultiSpawnPoint
{
    /// <summary>The place of the first bruiser: the first slot, a random one, or the middle with the others to both sides.</summary>
    public enum StartPoint { Round, Random, Out }

    /// <summary>Whether bruisers face the centre, or away from it.</summary>
    public bool _lookIn = true;

    public float _raduis = 5;

    /// <summary>The share of the full circle that is used, clockwise from straight ahead.</summary>
    public float _segment = 1;

    /// <summary>The most slots; -1 for any number.</summary>
    public int _maxSize = -1;

    public StartPoint _startPointType = StartPoint.Random;

    bool _setup;
    int _size = 1, _startPointIndex;
    Vector3 _offset;
    float _rotationSet;

    public override int Size => _size;

    public override void Use(SpawnParams? parameters)
    {
        if (!_setup) Setup(KZNetUtils.GetParticipatingPlayers(includeAI: true).Count);
        base.Use(parameters);
    }

    /// <summary>Lays out the slots for a number of bruisers. An arc has one at each end.</summary>
    public void Setup(int count)
    {
        _size = _maxSize >= 0 ? Math.Min(count, _maxSize) : count;
        _offset = new Vector3(0, 0, _raduis);
        _rotationSet = _segment * 360 / Math.Max(1, _segment == 1 ? _size : _size - 1);
        _startPointIndex = _startPointType switch
        {
            StartPoint.Random => Dice.Shared.Range(0, _size),
            StartPoint.Out => _size / 2,
            _ => 0,
        };
        _setup = true;
    }

    /// <summary>The slot of the nth use, before it is wrapped around the circle.</summary>
    public int UseIndexAt(int use)
    {
        if (_startPointType != StartPoint.Out) return _startPointIndex + use;
        return use % 2 == 0 ? _startPointIndex - use / 2 : _startPointIndex + (use + 1) / 2;
    }

    public override Vector3 ResultingPosition(int slot) => Transform.Position + Outwards(slot);

    public override Quaternion ResultingRotation(int slot) => Maths.LookRotation(_lookIn ? -Outwards(slot) : Outwards(slot), Vector3.UnitY);

    Vector3 Outwards(int use)
    {
        var index = _size == 0 ? 0 : UseIndexAt(use) % _size;
        return Vector3.Transform(_offset, Transform.Rotation * Maths.AxisAngle(Vector3.UnitY, index * _rotationSet));
    }
}
