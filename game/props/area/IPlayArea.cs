namespace KZ.Game.PlayArea;

/// <summary>A region of a stage in which bruisers may live.</summary>
public interface IPlayArea
{
    bool InArea(Vector3 point);
}
