using Voriz;

namespace KZ.Content;

/// <summary>Follows the brawl with its head; whoever falls gets all the looks.</summary>
public sealed class Onlooker : Component
{
    const float Widest = 30;

    Quaternion rest, turned;

    protected override void OnStarted() => rest = turned = Transform.LocalRotation;

    protected override void OnFrame()
    {
        var way = Vector3.Transform(Attention() - Transform.Position, Quaternion.Inverse(rest));
        var yaw = Math.Clamp(MathF.Atan2(way.X, way.Z) * Maths.ToDegrees * 2, -Widest, Widest);
        var nod = Math.Clamp(18 - MathF.Atan2(way.Y, way.Z) * Maths.ToDegrees, -8, 16);
        var sway = MathF.Sin((float)(Clock.Now % 3600) * 0.7f + Transform.Position.X) * 2;
        turned = Quaternion.Slerp(turned, rest * Maths.FromEuler(nod, yaw, sway), 1 - MathF.Exp(-2.5f * Clock.Delta));
        Transform.LocalRotation = turned;
    }

    static Vector3 Attention()
    {
        Vector3 sum = Vector3.Zero, lowest = Vector3.Zero;
        var actors = Actor.CachedActors;
        for (var i = 0; i < actors.Count; i++)
        {
            var place = actors[i].bodyHandeler.Hips.Position;
            sum += place;
            if (place.Y < lowest.Y) lowest = place;
        }
        return lowest.Y < -1 ? lowest : actors.Count > 0 ? sum / actors.Count : Vector3.Zero;
    }
}
