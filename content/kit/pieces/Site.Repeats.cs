namespace KZ.Content;

/// <summary>Repeated pieces. Each call returns what it has built, in order.</summary>
public abstract partial class Site
{
    /// <summary>Builds something at evenly spaced places, both ends included. The function gets the place and its number.</summary>
    public T[] Row<T>(int count, Vector3 from, Vector3 to, Func<Vector3, int, T> build) =>
        [.. Spots.Row(count, from, to).Points.Select(build)];

    /// <summary>Builds pieces on a level circle, and turns each so that its own z points outwards.</summary>
    /// <param name="turn">Degrees from +z to the first piece.</param>
    public Piece[] Ring(int count, Vector3 centre, float radius, Func<Vector3, int, Piece> build, float turn = 0) =>
    [
        .. Spots.Ring(count, centre, radius, turn: turn).Points.Select((at, i) => build(at, i).Turned(0, turn + 360f * i / count, 0)),
    ];

    /// <summary>Builds something twice: for the side -1 and for the side 1.</summary>
    public T[] Mirror<T>(Func<float, T> build) => [build(-1), build(1)];

    public void Mirror(Action<float> build)
    {
        build(-1);
        build(1);
    }
}
