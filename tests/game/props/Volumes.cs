using Voriz;

namespace Tests.game.props;

/// <summary>Trigger volumes for the tests of level scripting.</summary>
static class Volumes
{
    public static BoxCollider Box(Vector3 centre, float side = 1.5f)
    {
        var volume = new GameObject("Volume");
        volume.Transform.Position = centre;
        return volume.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(side, 6, side), true));
    }

    /// <summary>Puts a bruiser on its feet somewhere else.</summary>
    public static void Put(this Actor bruiser, Vector3 at) => bruiser.bodyHandeler.PlaceAt(at + new Vector3(0, 0.3f, 0));
}
