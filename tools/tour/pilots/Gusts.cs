using KZ.Content;
using KZ.Stages.Vents;

namespace KZ.Tour;

/// <summary>Tells a pilot when the pinwheels are calm: for a flag it crosses the bridge only in a calm that has just begun.</summary>
sealed class Gusts
{
    /// <summary>Along the bridge, half of the middle floor, and where the floors at its ends begin.</summary>
    const float Middle = 2.3f, End = 7.5f;

    /// <summary>Seconds into a calm after which nobody sets out any more.</summary>
    const float TooLate = 6;

    readonly FanController? pinwheel = Scenes.Active.Name == Vents.Key ? Find.First<FanController>() : null;
    double blown;

    public bool BarTheWay(Pilot pilot, Vector3 goal)
    {
        if (pinwheel == null) return false;
        if (pinwheel._currentFanState != FanController.FanState.NotSpinning) blown = Clock.Now;
        var isCalm = blown < Clock.Now && Clock.Now - blown < TooLate;
        return !isCalm && pilot.OnGround && FloorAt(pilot.Place) is { } floor && FloorAt(goal) != floor;
    }

    static int? FloorAt(Vector3 place) => Math.Abs(place.X) switch { < Middle => 0, > End => Math.Sign(place.X), _ => null };
}
