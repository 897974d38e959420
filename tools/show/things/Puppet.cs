using KZ.NetworkedInput;
using Voriz;

namespace KZ.Show;

/// <summary>Works a bruiser's stick and buttons from a script.</summary>
public static class Puppet
{
    public static void Press(this Actor bruiser, string input, bool down = true) => bruiser.inputHandler!.SetDigitalInput(input, down);

    public static void Steer(this Actor bruiser, Vector3 way)
    {
        bruiser.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
        bruiser.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Z);
    }

    /// <summary>Puts it with its feet at a point; it turns to face a way by itself.</summary>
    public static void Put(this Actor bruiser, Vector3 feet, Vector3? facing = null)
    {
        bruiser.bodyHandeler.PlaceAt(feet + Vector3.UnitY * Content.CubSkeleton.BallRadius);
        if (facing is { } way) bruiser.controlHandeler.direction = way;
    }
}
